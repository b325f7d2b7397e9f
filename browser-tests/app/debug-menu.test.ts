/*
 * Uses the debug menu as an administrator and then looks for any trace of it as an ordinary user.
 * The first test keeps one page throughout: it goes offline, reloads, returns online by the menu
 * and then tries the sample links, so each step builds on the state left by the one before.
 */
import { expect, test } from '../fixtures';

test('administrators of the platform take the app offline in the debug menu, also for the next page load', async ({ app, page }) => {
  await app.signIn('paula');
  await app.open();
  await app.userButton.click();
  await page.getByRole('button', { name: 'Debug menu' }).click();
  const menu = page.getByRole('dialog', { name: 'Debug menu' });
  await menu.getByRole('switch', { name: 'Technical state in the corner' }).click();
  const panel = page.locator('mv-debug-panel');
  await expect(panel).toContainText('online');
  await menu.getByRole('switch', { name: 'Online' }).click();
  await expect(panel).toContainText('offline');

  // Offline must be remembered, and apply before the first calls of the new page.
  await page.reload();
  await expect(panel).toContainText('offline');
  await expect(page.getByText('The programme could not be loaded.')).toBeVisible(); // also the first calls have failed
  // The reload has closed the menu, and the shortcut opens it without the user button.
  await page.keyboard.press('Control+Alt+d');
  await menu.getByRole('switch', { name: 'Online' }).click();
  await expect(panel).toContainText('online');
  const email = menu.getByRole('textbox', { name: 'For' });
  // An empty field is answered with a hint to enter an address, before a filled one gets the
  // refusal of the backend.
  await email.fill('');
  await menu.getByRole('button', { name: 'Open the link from an email' }).click();
  await expect(menu.getByText('Enter an email address')).toBeVisible();
  await email.fill('anna@sample.test');
  await menu.getByRole('button', { name: 'Open the link from an email' }).click();
  const refusal = menu.getByRole('alert');
  await expect(refusal).toHaveText('This backend gives no sample links.');
  // Closing and reopening must clear the refusal. The next button is answered with the same text,
  // so an old alert would make its check pass without any answer.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Control+Alt+d');
  await expect(refusal).toBeHidden();
  await menu.getByRole('button', { name: 'Open the link for people without an account' }).click();
  await expect(refusal).toHaveText('This backend gives no sample links.');
  await menu.getByRole('button', { name: 'Expiring QR code' }).click();
  await expect(page.getByRole('dialog', { name: 'QR Code' })).toContainText('QR code expires in');
});

test('nobody else gets the tools for developers', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open();
  await app.userButton.click();
  // Waits until the user menu is open, as a count of zero would also hold before it appears.
  await page.getByRole('button', { name: 'Log out' }).waitFor();
  await expect(page.getByRole('button', { name: 'Debug menu' })).toHaveCount(0);
  expect(await page.evaluate(() => 'mv' in window)).toBe(false);
  // Knowing the address of a debug screen must not help either: it ends on the page headed
  // "Widgets".
  await app.open('/#/ngx-debug/check');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(['Widgets']);
  await expect(page.getByRole('button', { name: 'Debug menu' })).toHaveCount(0);
});
