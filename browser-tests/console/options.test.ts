import { App, expect, test } from '../fixtures';

test('what a platform administrator switches off disappears, also for participants', async ({ app, backend, browser, page }) => {
  const anna = new App(await browser.newPage(), backend);
  await anna.signIn('anna');
  await anna.open('/#/org/expo/home');
  await app.signIn('paula');
  await app.open('/#/org/expo/admin/options');
  const row = page.getByRole('navigation', { name: 'Administration' }).getByRole('link', { name: 'Ticketing' });
  const tabs = [anna.page, page].map((it) =>
    it.getByRole('navigation', { name: 'Event', exact: true }).getByRole('link', { name: 'Products', exact: true }),
  );
  for (const shown of [row, ...tabs]) await expect(shown).toBeVisible();

  const switchOff = async (title: string, name: string) => {
    const card = page.locator('mv-settings-card').filter({ has: page.getByRole('heading', { name: title, exact: true }) });
    await card.getByRole('switch', { name, exact: true }).click();
    await card.getByRole('button', { name: 'Save' }).click();
  };
  await switchOff('Products', 'Enable the products feature');
  for (const tab of tabs) await expect(tab).toBeHidden();
  await switchOff('General features', 'Ticketing');
  await expect(row).toBeHidden();
  expect(anna.errors).toEqual([]);
});
