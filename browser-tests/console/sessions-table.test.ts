/*
 * Drives the organisers' session table in a browser, through sorting, filtering, export and
 * import. The first test is one long journey whose later steps lean on earlier ones: no step takes
 * the filters off again, and the workbook downloaded half-way is uploaded at the end. The second
 * test covers an export that takes a while, and holds back the answer of the list request until
 * the waiting state has been checked.
 */
import { readFile } from 'node:fs/promises';
import { generatedFileApi } from '../../src/repositories/generated-file/generated-file.api';
import { expect, test } from '../fixtures';
import { importSheet } from '../import-sheet';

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
  // Only the absence of the former first row is checked after the second press, so the test does
  // not depend on which session takes its place.
  await start.click();
  await expect(rows.first()).not.toContainText('The city is a warehouse');

  const choose = async (column: string, option: string) => {
    await page.getByRole('combobox', { name: `Filter by ${column}` }).click();
    await page.getByRole('option', { name: option }).click();
    await page.keyboard.press('Escape');
  };
  await choose('Room', 'Forum B');
  await choose('Day', '16 Jun');
  // A table without rows would pass this check too, which is why the next line asks for at least
  // one row. The pattern needs the day before the room in the text of a row.
  await expect(rows.filter({ hasNotText: /16 Jun.*Forum B/ })).toHaveCount(0);
  await expect(rows).not.toHaveCount(0);

  // The wait has to begin before the click, as a download that starts earlier would be missed.
  const started = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Export' }).click();
  const file = await started;
  expect(file.suggestedFilename()).toBe('sessions.xlsx');

  // The second row lies a year before the first and has no room, so a wrong `room` spoils the
  // first row alone. With “Forum B” both rows count as new, and the 2025 one is reported as
  // outside the days of the event.
  const csv = (room: string) =>
    `Title,Start,End,Room\nTrams at night,2026-06-16 23:00,2026-06-16 23:30,${room}\nTrams at home,2025-06-16 23:00,2025-06-16 23:30,`;
  const expectRefusal = async (title: string, text: string) => {
    await expect(dialog).toContainText(title);
    await expect(dialog).toContainText(text);
    await dialog.getByRole('button', { name: 'OK' }).click();
    await expect(dialog).toBeHidden();
  };
  await importSheet(page, 'Import', csv('Cellar'));
  await expectRefusal('Invalid room', 'There is no “Cellar” for “Room”');
  await importSheet(page, 'Import', Buffer.from([0x89, 0x50, 0x4e, 0x47, 0]));
  await expectRefusal('Invalid CSV', 'This file cannot be read.');
  await importSheet(page, 'Import', csv('Forum B'));
  await expect(dialog).toContainText('New: 2, changed: 0');
  await expect(dialog).toContainText('On days that the event does not have: Trams at home.');
  await expect(dialog).toContainText('Not published: 2.');
  await dialog.getByRole('button', { name: 'OK' }).click();
  await expect(dialog).toBeHidden();
  // Room and day of this row fit the filters chosen above, so it is visible without clearing them.
  await expect(rows.filter({ hasText: 'Trams at night' })).toContainText('Unpublished');

  const count = await rows.count();
  const workbook = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';
  // The workbook dates from before the CSV import and so lacks the new rows. An equal count
  // afterwards shows that sessions missing from a file are not deleted.
  await importSheet(page, 'Import', await readFile(await file.path()), workbook);
  await expect(page.getByText('The file has been imported. Nothing has changed')).toBeVisible();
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
  // Had the answer not been held until here, the file could have been ready before the waiting
  // message and the disabled button were seen.
  letGo();
  await expect(page.getByText('is ready')).toBeVisible();
  await expect(button).toBeEnabled();

  await page.reload();
  const started = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download' }).click();
  expect((await started).suggestedFilename()).toBe('sessions.xlsx');
  await expect(page.getByText('is ready')).toBeHidden();
});
