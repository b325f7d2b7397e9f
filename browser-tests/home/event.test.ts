import { expect, test } from '../fixtures';

test('shows an event from the store, and what others change of it', async ({ app, backend }) => {
  const { page } = app;
  await app.signIn('anna');
  await app.open('/#/agency/townway/expo/general');
  await expect(page.getByRole('heading', { name: 'Sample Expo' })).toBeVisible();
  await expect(page.getByText(/\d{4}$/)).toBeVisible();
  expect(await page.locator('img.cover').evaluate((picture: HTMLImageElement) => picture.naturalWidth)).toBeGreaterThan(0);

  const name = 'Fahrradlastenanhängerkupplungs'.repeat(5);
  await backend.control('change', { kind: 'event', id: 'expo', fields: { name } });
  const heading = page.getByRole('heading', { name });
  await expect(heading).toBeVisible({ timeout: 2_000 });
  expect(await heading.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0);
});

test('says that an unknown event does not exist', async ({ app }) => {
  await app.signIn('anna');
  await app.open('/#/agency/townway/unknown/general');
  await expect(app.page.getByText('This event does not exist.')).toBeVisible();
});

test('loads an event without a reload when the backend is back', async ({ app }) => {
  const { page } = app;
  await app.signIn('sam');
  await app.open('/#/agency/townway/unknown/general');
  await page.getByText('does not exist').waitFor();

  await page.route('**/api/**', (route) => route.abort());
  await page.evaluate(() => (location.hash = '/agency/townway/forum/general'));
  await expect(page.getByText('We keep trying')).toBeVisible({ timeout: 20_000 });
  await page.unrouteAll();
  await expect(page.getByRole('heading', { name: 'Kerbside Forum' })).toBeVisible({ timeout: 20_000 });
});
