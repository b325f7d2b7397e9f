import { accountApi } from '../../src/repositories/account/account.api';
import { violations } from '../accessibility';
import { expect, test } from '../fixtures';

test('a new password is asked for on the other devices, in all tabs at once, and nothing that was typed is lost', async ({
  app,
  backend,
  context,
  page,
}) => {
  await app.signIn('anna');
  await app.open('/#/inbox/chat/PAIR-anna-ben');
  const text = page.getByRole('main').getByRole('textbox');
  await text.fill('The vans leave at eight');
  const tab = await context.newPage();
  await tab.goto('/#/settings/account');
  await tab.getByLabel('Last name').fill('Winter');

  const passwords = { oldPassword: 'sample-password', newPassword: 'harbour lights' };
  await backend.post(accountApi.changePassword, passwords, await backend.as('anna'));

  const dialog = page.getByRole('dialog', { name: 'You have been logged out' });
  await expect(dialog).toBeVisible();
  expect(await violations(page)).toEqual([]);
  const other = tab.getByRole('dialog', { name: 'You have been logged out' });
  await expect(other).toBeVisible();
  // The device may be lost: nothing of the account is on it, whatever somebody presses there.
  await page.keyboard.press('Escape');
  await expect(dialog).toBeVisible();
  for (const it of [page, tab]) expect(await it.locator('html').innerHTML()).not.toMatch(/Ben|Wintermoor|PAIR/);
  const reloaded = await context.newPage();
  await reloaded.goto('/#/inbox/chat/PAIR-anna-ben');
  await expect(reloaded.getByRole('dialog', { name: 'You have been logged out' })).toBeVisible();
  await expect(reloaded.getByRole('main')).toHaveCount(0);

  await dialog.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('alert')).toHaveText('Email address or password is incorrect');
  await dialog.getByLabel('Password', { exact: true }).fill('harbour lights');
  await dialog.getByRole('button', { name: 'Log in' }).click();
  await expect(dialog).toBeHidden();
  await expect(other).toBeHidden();

  await text.press('Enter');
  await expect(page.getByRole('main').getByText('The vans leave at eight', { exact: true })).toBeVisible();
  await expect(page.getByLabel('Sending')).toBeHidden();
  await tab
    .locator('form', { has: tab.getByLabel('Last name') })
    .getByRole('button', { name: 'Save' })
    .click();
  await expect(tab.getByText('Saved', { exact: true })).toBeVisible();
});

test('a session that has ended before the start goes on by a link from another tab', async ({ app, backend, context, page }) => {
  await app.signIn('anna');
  const passwords = { oldPassword: 'sample-password', newPassword: 'harbour lights' };
  await backend.post(accountApi.changePassword, passwords, await backend.as('anna'));
  await app.open('/#/org/expo/program/list');
  const dialog = page.getByRole('dialog', { name: 'You have been logged out' });
  await dialog.getByRole('button', { name: 'One-time login via Magic link' }).click();
  await expect(dialog.getByRole('status')).toContainText('We have sent you a link.');
  const tab = await context.newPage();
  await tab.goto((await backend.newestMail()).link!);
  await expect(dialog).toBeHidden();
  await expect(page.getByRole('region', { name: 'Sessions' }).getByRole('heading').first()).toBeVisible();
});

test('an organiser finds what they have typed again, also after a new address, a new language and a new password elsewhere', async ({
  app,
  backend,
  context,
  page,
}) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/general/settings');
  const name = page.getByLabel('Event name (English)');
  await name.fill('Harbour Expo');
  await context.setOffline(true);
  const olga = await backend.as('olga');
  await backend.control('change', { kind: 'account', id: 'olga', fields: { email: 'new@sample.test', locale: 'DE_DE' } });
  await backend.post(accountApi.changePassword, { oldPassword: 'sample-password', newPassword: 'harbour lights' }, olga);
  await context.setOffline(false);

  const dialog = page.getByRole('dialog', { name: 'You have been logged out' });
  await dialog.getByLabel('Email address').fill('anna@sample.test');
  await dialog.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('alert')).toContainText('This address belongs to another account.');
  await dialog.getByLabel('Email address').fill('new@sample.test');
  await dialog.getByLabel('Password', { exact: true }).fill('harbour lights');
  await page.keyboard.press('Enter');
  await expect(dialog).toBeHidden();
  await page.getByRole('dialog', { name: 'Your language has changed' }).getByRole('button', { name: 'Later' }).click();
  await expect(name).toHaveValue('Harbour Expo');
  await expect(page).toHaveURL(/general\/settings/);
});
