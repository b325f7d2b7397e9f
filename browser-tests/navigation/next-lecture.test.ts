/*
 * This test moves a session close to the present, so that the app shows its reminder bar, then
 * follows the bar to the session once and hides it once.
 */
import { MINUTE } from '../../src/core/time/time-units';
import { violations } from '../accessibility';
import { clock, expect, test } from '../fixtures';

test('reminds participants of their next session, and leads there or leaves them alone', async ({ app, backend }) => {
  const { page } = app;
  // Nine minutes keep the number at one digit, as the pattern `\d minutes` below demands; with ten
  // it would not match.
  const start = clock.now() + 9 * MINUTE;
  // Anna has a seat in this session.
  await backend.control('change', { kind: 'session', id: 'session1', fields: { period: { start, end: start + 45 * MINUTE } } });
  await app.signIn('anna');
  await app.open('/#/org/expo/home');
  const bar = page.getByRole('status').filter({ hasText: /In \d minutes: / });
  await expect(bar).toBeVisible();
  expect(await violations(page, '[role=status]')).toEqual([]);

  // The default click would hit the middle of the bar instead.
  await bar.click({ position: { x: 40, y: 20 } }); // on the text
  await page.waitForURL(/lecture\/session1/);
  await expect(bar).toBeHidden();

  await app.open('/#/org/expo/home');
  await page.reload();
  await bar.getByRole('button', { name: 'Hide' }).click();
  await expect(bar).toBeHidden();
});
