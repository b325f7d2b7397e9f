/*
 * Pages, filters and sorts a table of 120 tickets, then opens the exported check-in workbook to
 * see that a visitor is in it.
 */
import { strFromU8, unzipSync } from 'fflate';
import { readFile } from 'node:fs/promises';
import { expect, test } from '../fixtures';

test('organisers look through 120 tickets, and save who has checked in', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/ticketing/list');
  const firstRow = page.locator('tbody').getByRole('row').first();
  await expect(page.getByText('1–50 of 120')).toBeVisible();
  await page.getByRole('button', { name: 'Next page' }).click();
  await expect(page.getByText('51–100 of 120')).toBeVisible();

  // The filters are set while the second page is showing, so a table that stayed on that page
  // could hide the first matches.
  await page.getByRole('combobox', { name: 'Filter by Used' }).click();
  await page.getByRole('option', { name: 'No', exact: true }).click();
  await page.getByRole('textbox', { name: 'Filter by First name' }).fill('AN');
  await page.getByRole('button', { name: 'Last name', exact: true }).click();
  await expect(firstRow).toContainText('Ellwanger');
  await page.getByRole('button', { name: 'Last name', exact: true }).click();
  await expect(firstRow).toContainText('Mathenge');

  // Changing the kind of comparison must make the typed “AN” irrelevant: one ticket without a
  // first name is left.
  await page.getByRole('button', { name: 'Filter by First name: Contains' }).click();
  await page.getByRole('menuitemradio', { name: 'Is empty' }).click();
  await expect(firstRow).toContainText('T1007');
  await expect(page.getByText('1–1 of 1')).toBeVisible();

  const started = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Check-Ins' }).click();
  const file = await started;
  expect(file.suggestedFilename()).toBe('check-ins.xlsx');
  // An xlsx file is a zip archive that can keep its cell texts in `sharedStrings.xml`, so
  // unpacking is enough to find an address.
  const workbook = unzipSync(await readFile(await file.path()));
  expect(strFromU8(workbook['xl/sharedStrings.xml']!)).toContain('anna@sample.test');
});
