/*
 * Plays an incoming call in one browser: commands evaluated on data.phone start and end it, and
 * the buttons of the page decline or accept it.
 */
import { expect, test } from '../fixtures';

test('a call rings, is answered and ends by commands in the console, without a second device', async ({ app }) => {
  const { page } = app;
  await app.signIn('paula');
  await app.open('/#/org/expo/program');
  await page.getByRole('heading', { level: 1 }).waitFor();
  await expect(() => page.evaluate('data.phone.ringing()')).toPass(); // the first command only loads the others
  const ringing = page.getByRole('alertdialog', { name: 'Harriet Lindqvist' });
  await ringing.getByRole('button', { name: 'Decline' }).click();
  await expect(ringing).toBeHidden();

  // The same locator serves this second call, so the first dialog had to be gone before.
  await page.evaluate('data.phone.ringing()');
  await ringing.getByRole('button', { name: 'Accept' }).click();
  // Matches 0:00 to 0:59, the first minute of the call.
  await expect(page.getByRole('region', { name: 'Video call' }).getByRole('timer')).toHaveText(/^0:\d\d$/);
  await page.evaluate('data.phone.hangup()');
  await expect(page.getByText('The call has ended.')).toBeVisible();
});
