/*
 * Switches features off as a platform administrator and watches the navigation of two people at
 * once: that of the administrator and that of a participant whose page was opened beforehand. The
 * participant's page is not reloaded, so tabs have to go and come back by themselves.
 */
import { App, expect, saveAnyway, test } from '../fixtures';

test('what a platform administrator switches off disappears, also for participants', async ({ app, backend, browser, page }) => {
  // `browser.newPage()` opens a context of its own, so the two people do not share a login.
  const anna = new App(await browser.newPage(), backend);
  await anna.signIn('anna');
  await anna.open('/#/org/expo/home');
  await app.signIn('paula');
  await app.open('/#/org/expo/admin/options');
  const row = page.getByRole('navigation', { name: 'Administration' }).getByRole('link', { name: 'Ticketing' });
  const tabs = [anna.page, page].map((it) =>
    it.getByRole('navigation', { name: 'Event', exact: true }).getByRole('link', { name: 'Products', exact: true }),
  );
  // Seen first, these links prove that the locators fit; a wrong locator would satisfy
  // `toBeHidden` as well.
  for (const shown of [row, ...tabs]) await expect(shown).toBeVisible();

  const card = (title: string) => page.locator('mv-settings-card').filter({ has: page.getByRole('heading', { name: title, exact: true }) });
  // The click flips the switch whatever its state, so a second call with the same names turns the
  // feature on again.
  const press = async (title: string, name: string) => {
    await card(title).getByRole('switch', { name, exact: true }).click();
    await card(title).getByRole('button', { name: 'Save' }).click();
  };
  await press('Products', 'Enable the products feature');
  await saveAnyway(page);
  for (const tab of tabs) await expect(tab).toBeHidden();
  await press('General features', 'Ticketing');
  await saveAnyway(page);
  await expect(row).toBeHidden();

  const tabOf = (name: string) => anna.page.getByRole('navigation', { name: 'Event', exact: true }).getByRole('link', { name });
  const map = tabOf('Venue map');
  const whoSees = page.getByRole('combobox', { name: 'Who sees the map' });
  await press('Map', 'Enable map main menu tab');
  await saveAnyway(page);
  await expect(map).toBeHidden();
  await expect(whoSees).toBeHidden();
  // Switching on is saved without the confirmation that followed switching off.
  await press('Map', 'Enable map main menu tab');
  await expect(whoSees).toContainText('normal participants');
  await expect(map).toBeVisible();
  await whoSees.click();
  await page.getByRole('option', { name: 'Map visible to admins only' }).click();
  await card('Map').getByRole('button', { name: 'Save' }).click();
  await saveAnyway(page);
  await expect(map).toBeHidden();

  await expect(tabOf('Sponsors')).toBeVisible();
  await press('General features', 'One list of partners in place of both');
  await expect(tabOf('Sponsors')).toBeHidden();
  expect(anna.errors).toEqual([]);
});
