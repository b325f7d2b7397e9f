/*
 * These browser tests check that an open event page follows what happens on the backend without
 * being reloaded. In one, a change made through the backend's control has to reach the header; in
 * the other, an event is asked for while requests to the API fail, and has to appear once they get
 * through.
 */
import { expect, test } from '../fixtures';

test('the header follows what others change of the event', async ({ app, backend }) => {
  const { page } = app;
  await app.withoutHeartbeat();
  await app.signIn('anna');
  await app.open('/#/org/expo/home');
  await expect(page.getByRole('button', { name: 'Sample Expo' })).toBeVisible();
  await backend.control('change', { kind: 'event', id: 'expo', fields: { name: 'Cargo Days' } });
  await expect(page.getByRole('button', { name: 'Cargo Days' })).toBeVisible();
});

test('loads an event without a reload when the backend is back', async ({ app }) => {
  const { page } = app;
  await app.signIn('sam');
  await app.open('/#/org/unknown/home');
  // Once this message is there, the app itself runs, so the block that follows hits only its
  // requests for the next event.
  await page.getByText('does not exist').waitFor();

  await page.route('**/api/**', (route) => route.abort());
  await page.evaluate(() => (location.hash = '/org/forum/home'));
  await expect(page.getByText('We keep trying')).toBeVisible();
  await page.unrouteAll();
  await expect(page.getByRole('button', { name: 'Kerbside Forum' })).toBeVisible();
  await expect(page.getByText('We keep trying')).toBeHidden();
});
