/*
 * Checks, with Anna in the call of a discussion, that its buttons stay in view on an upright
 * tablet while a film is picked and then shown.
 */
import { expect, test } from '../fixtures';

test('a tablet that is held upright shows a film with all buttons of the call', async ({ app, page }) => {
  await page.setViewportSize({ width: 820, height: 1180 });
  await app.signIn('anna');
  await app.open('/#/org/expo/unconference/now');
  await page
    .getByRole('button', { name: /^Join discussion: / })
    .first()
    .click();
  const call = page.getByRole('region', { name: 'Video call' });
  const expectButtons = async (...names: string[]) => {
    // A ratio of 1 demands the whole button; one cut off at the edge fails.
    for (const name of names) await expect(call.getByRole('button', { name, exact: true })).toBeInViewport({ ratio: 1 });
  };
  await call.getByRole('button', { name: 'Watch a video together' }).click();
  await expectButtons('Quit', 'Leave');
  await call.getByRole('button', { name: 'Night shift' }).click();
  await expectButtons('Quit trailer', 'Leave');
});
