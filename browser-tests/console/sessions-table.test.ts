import { readFile } from 'node:fs/promises';
import { generatedFileApi } from '../../src/repositories/generated-file/generated-file.api';
import { expect, test } from '../fixtures';

const address = '/#/org/expo/admin/lecture/list';

test('organisers find sessions, export them, and import a sheet', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open(address);
  const rows = page.locator('tbody').getByRole('row');
  const dialog = page.getByRole('dialog');
  // Needs approval.
  await expect(rows.first()).toContainText('The quiet lorry');
  const start = page.getByRole('button', { name: 'Start', exact: true });
  await start.click();
  await expect(rows.first()).toContainText('The city is a warehouse');
  await start.click();
  await expect(rows.first()).not.toContainText('The city is a warehouse');

  const choose = async (column: string, option: string) => {
    await page.getByRole('combobox', { name: `Filter by ${column}` }).click();
    await page.getByRole('option', { name: option }).click();
    await page.keyboard.press('Escape');
  };
  await choose('Room', 'Forum B');
  await choose('Day', '16 Jun');
  await expect(rows.filter({ hasNotText: /16 Jun.*Forum B/ })).toHaveCount(0);
  await expect(rows).not.toHaveCount(0);

  const started = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Export' }).click();
  const file = await started;
  expect(file.suggestedFilename()).toBe('sessions.xlsx');

  const add = async (name: string, mimeType: string, buffer: Buffer) => {
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Import' }).click();
    await (await chooser).setFiles({ name, mimeType, buffer });
  };
  const csv = (room: string) => Buffer.from(`Title,Start,End,Room\nTrams at night,2026-06-16 23:00,2026-06-16 23:30,${room}`);
  const expectRefusal = async (title: string, text: string) => {
    await expect(dialog).toContainText(title);
    await expect(dialog).toContainText(text);
    await dialog.getByRole('button', { name: 'OK' }).click();
    await expect(dialog).toBeHidden();
  };
  await add('rooms.csv', 'text/csv', csv('Cellar'));
  await expectRefusal('Invalid room', '“Cellar” is not known as Room');
  await add('photo.csv', 'text/csv', Buffer.from([0x89, 0x50, 0x4e, 0x47, 0]));
  await expectRefusal('Invalid CSV', 'This file cannot be read.');
  await add('sessions.csv', 'text/csv', csv('Forum B'));
  await expect(rows.filter({ hasText: 'Trams at night' })).toContainText('Not published');

  const count = await rows.count();
  await add('sessions.xlsx', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet', await readFile(await file.path()));
  await expect(page.getByText('The file has been imported.')).toBeVisible();
  await expect(rows).toHaveCount(count);

  await rows.first().click();
  await expect(dialog.getByRole('button', { name: 'Save' })).toBeVisible();
});

test('an export that is made in the background is offered when it is ready, also after a reload', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await page.evaluate(() => localStorage.setItem('Mivora-features', 'asyncGeneratedFiles'));
  await backend.control('storage', { generation: 0 });
  await app.open(address);
  const letGo = await app.hold(generatedFileApi.list); // from which the page learns that the file is ready
  const button = page.getByRole('button', { name: 'Export' });
  await button.click();
  await expect(page.getByText('is being made')).toBeVisible();
  await expect(button).toBeDisabled();
  letGo();
  await expect(page.getByText('is ready')).toBeVisible();
  await expect(button).toBeEnabled();

  await page.reload();
  const started = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download' }).click();
  expect((await started).suggestedFilename()).toBe('sessions.xlsx');
  await expect(page.getByText('is ready')).toBeHidden();
});
