import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import { expect, test } from '../fixtures';

test('An exhibitor invites to a chat, and keeps its buttons in view while the user reads on', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor1');
  const request = page.getByRole('button', { name: 'Request more information' });
  await request.click();
  await expect(page.getByRole('button', { name: 'You have requested further information' })).toHaveCount(1);
  await expect(page.getByText('Welcome to our booth!')).toBeVisible();

  await page.getByRole('heading', { name: 'Products' }).scrollIntoViewIfNeeded();
  await page.mouse.move(400, 500);
  await page.mouse.wheel(0, 600);
  await expect(page.getByRole('button', { name: 'You have requested further information' })).toHaveCount(2);
  await page.getByRole('button', { name: 'Go back' }).last().click();
  await expect(page.getByText('Welcome to our booth!')).toBeHidden();
});

test('An admin sees the page as a participant, and comes back', async ({ app, page }) => {
  await app.signIn('vera');
  await app.open('/#/org/expo/vendor/sponsor/exhibitor0');
  await page.getByRole('heading', { name: 'Company Admins' }).waitFor();
  await page.getByRole('button', { name: 'Switch to participant view' }).first().click();
  await expect(page.getByRole('heading', { name: 'Company Admins' })).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Request more information' })).toBeVisible();
  await page.getByRole('button', { name: 'Switch to admin view' }).click();
  await expect(page.getByRole('heading', { name: 'Company Admins' })).toBeVisible();
});

test('A visitor comes by the link of an exhibitor, and writes to it', async ({ app, page }) => {
  await app.open('/go/vendor/expo/exhibitor1');
  await page.getByRole('heading', { name: 'Halvoro' }).waitFor();
  const input = page.getByRole('textbox', { name: /^Write/ });
  await input.fill('Do you have a brochure?');
  await input.press('Enter');
  await expect(page.locator('kiv-chat-lib-conversation').getByText('Do you have a brochure?')).toBeVisible();
});

test('A participant gives an exhibitor no more than the credit left, and keeps the choice when it is refused', async ({
  app,
  backend,
  page,
}) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor1');
  await page.getByRole('button', { name: 'Spend Credits' }).click();
  const dialog = page.getByRole('dialog');
  const amount = dialog.getByRole('spinbutton');
  await amount.fill('99');
  await expect(dialog.getByRole('button', { name: 'Give 10 Credits' })).toBeEnabled();

  await amount.fill('7');
  await backend.control('fail', { path: vendorApi.rate.url, reason: 'FORBIDDEN' });
  const give = dialog.getByRole('button', { name: 'Give 7 Credits' });
  await give.click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  await give.click();
  await expect(dialog).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'You spent 7 Credits' })).toBeVisible();
});
