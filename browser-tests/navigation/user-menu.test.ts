import { accountApi } from '../../src/repositories/account/account.api';
import { violations } from '../accessibility';
import { expect, test } from '../fixtures';

test('the user menu keeps whether others may call, and leads to what waits for an answer', async ({ app, backend }) => {
  const { page } = app;
  const menu = page.getByRole('dialog', { name: 'Settings' });
  const open = () => page.getByRole('button', { name: 'Open settings popup' }).press('Enter');
  const calls = menu.getByRole('switch', { name: 'Reachable by video call' });
  await app.signIn('anna');
  await app.open('/#/agenda/all');
  await open();
  await expect(menu.getByText('anna@sample.test')).toBeVisible();
  expect(await violations(page, '[role=dialog]')).toEqual([]);

  await backend.control('fail', { path: accountApi.update.url, reason: 'FORBIDDEN' });
  await calls.click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(calls).toBeChecked();

  await menu.getByText('Reachable by video call').click();
  await expect(calls).not.toBeChecked();
  await expect.poll(async () => backend.post(accountApi.read, {}, await backend.as('anna'))).toMatchObject({ isReachableVideo: false });
  await page.reload();
  await open();
  await expect(calls).not.toBeChecked();

  await menu.getByRole('button', { name: 'Answer invitation Coffee at the loading dock' }).click();
  await expect(menu).toBeHidden();
  await expect(page).toHaveURL(/agenda\/event\/meeting0$/);
});
