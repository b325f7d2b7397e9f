/*
 * Drives the organisers' pages for exhibitors, sponsor categories and products in a real browser,
 * with `olga` signed in against the sample backend. The tests work through what a user sees, and
 * turn to `backend.control` to make a chosen request fail, so that the message and the second
 * attempt can be checked too. The steps within a test build on each other: a sheet imported early
 * supplies the row that is published later, and categories saved in the settings are then looked
 * for in the directory. Locators such as `rows` and `dialog` are evaluated anew at each use, so
 * one constant serves before and after a change.
 */
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { vendorGridApi } from '../../src/repositories/vendor/vendor-grid.api';
import { expect, phone, test } from '../fixtures';
import { importSheet } from '../import-sheet';

test('organisers find exhibitors, export them, import a sheet, and publish those that it has added', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/vendor/list');
  const rows = page.locator('tbody').getByRole('row');
  const dialog = page.getByRole('dialog');
  // Its edit waits for the organisers.
  await expect(rows.first()).toContainText('Norrvik');

  // The failure has to be in place before the click, because sorting by booth is what sends the
  // next request for the list. It is used up by that request, which is why "Try again" succeeds.
  await backend.control('fail', { path: vendorGridApi.url, reason: 'FORBIDDEN' });
  await page.getByRole('button', { name: 'Booth', exact: true }).click();
  await expect(page.getByText('The list could not be loaded.')).toBeVisible();
  // Rows of the earlier order may not stay under the error message, where they would pass for the
  // result of the sort.
  await expect(rows).toHaveCount(0);
  await page.getByRole('button', { name: 'Try again' }).click();
  // A10 at the top shows that the retry repeats the request sorted by booth; the list first opened
  // with Norrvik.
  await expect(rows.first()).toContainText('A10');

  await page.getByRole('button', { name: 'Columns' }).click();
  await page.getByRole('checkbox', { name: /^Display Name (DE|🇩🇪)/ }).check();
  await page.keyboard.press('Escape');
  const filter = (name: RegExp) => page.getByRole('textbox', { name });
  // The German text finds a row that shows its English name, so the match comes from the column
  // just switched on.
  await filter(/by Display Name (DE|🇩🇪)/).fill('nachtschicht');
  await expect(rows).toHaveCount(1);
  await expect(rows).toContainText('Night shift table');
  // The backend searches one language at a time.
  const disabled = page.locator('mv-column-filter[inert]');
  // While the German filter holds text, one other filter is inert. Emptying the field below has to
  // release it again.
  await expect(disabled).toHaveCount(1);
  await filter(/by Display Name (DE|🇩🇪)/).fill('');
  await expect(disabled).toHaveCount(0);

  // The wait starts before the click and is awaited after it. Awaiting it here would block for
  // ever, and starting it after the click could miss the download.
  const started = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Export' }).click();
  expect((await started).suggestedFilename()).toBe('partners.xlsx');

  for (const [column, title] of [
    ['Exhibitor category', 'Invalid exhibitor'],
    ['Partner category', 'Invalid sponsor'],
  ] as const) {
    // The sheet has a header and one row. "platinum" exists in neither kind of category, so both
    // rounds are refused, each under the title that belongs to its column.
    await importSheet(page, 'Import', `Name,${column}\nAbel Nine,platinum`);
    await expect(dialog).toContainText(title);
    await expect(dialog).toContainText(`There is no “platinum” for “${column}”`);
    await dialog.getByRole('button', { name: 'OK' }).click();
    // The dialog must be gone before the next sheet goes in, or the next round could read the text
    // of this one.
    await expect(dialog).toBeHidden();
  }
  await importSheet(page, 'Import', 'Name,Booth\nAbel Nine,A01');
  // "New: 1" also shows that the two refused sheets left nothing behind: had one of them created
  // Abel Nine, this row would not count as new. Exhibitors that the sheet does not mention count
  // as unchanged.
  await expect(dialog).toContainText('New: 1, changed: 0, unchanged: 44');
  await expect(dialog).toContainText('Not published: 1.');
  await expect(dialog).toContainText('Without a category: 1.');
  await dialog.getByRole('button', { name: 'OK' }).click();
  await expect(dialog).toBeHidden();
  const added = rows.filter({ hasText: 'Abel Nine' });
  await expect(added).toContainText('Unpublished');
  // One exhibitor that is published already and one that is not are selected together. The
  // question may then name Abel Nine alone and has to account for the other in a separate
  // sentence.
  for (const row of [rows.filter({ hasText: 'Halvoro' }), added]) await row.getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Publish' }).click();
  await expect(dialog).toContainText('Publish Abel Nine?');
  await expect(dialog).toContainText('Still without one: 1.');
  await expect(dialog).toContainText('The others selected are published already.');
  await dialog.getByRole('button', { name: 'Publish' }).click();
  await expect(added).not.toContainText('Unpublished');
  await expect(added).toContainText('In no directory'); // it has no category
  // Publishing ends the selection, so that the next action does not apply to the same rows by
  // accident.
  await expect(added.getByRole('checkbox')).not.toBeChecked();
});

test('the directory follows the order and the names that organisers give to the categories of sponsors', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/vendor/settings');
  const card = page.locator('mv-settings-card').filter({ hasText: 'Sponsor categories' });
  const labels = card.getByRole('textbox', { name: 'Label' });
  const save = card.getByRole('button', { name: 'Save' });
  await expect(labels.first()).toHaveValue('Gold partner');
  // There are two categories at first, so `count / 2` is the number of languages. With two
  // languages, `count` is 4 and the fields of a third category start at index 4, which is
  // `labels.nth(count)`.
  const count = await labels.count(); // in each language
  await labels.first().fill('Golden friends');
  // The button is worked by keyboard here, with focus and Enter in place of a click. Silver
  // partner moves above the renamed Gold partner.
  await card.getByRole('button', { name: 'Move Silver partner up' }).focus();
  await page.keyboard.press('Enter');
  await card.getByRole('button', { name: 'Add category' }).click();
  await expect(labels.nth(count)).toBeFocused();
  await save.click({ delay: 100 }); // the message may not move it away from the pointer
  await expect(card.getByText('Every entry needs a label.')).toBeVisible();
  await expect(labels.nth(count)).toBeFocused();
  // This types into whatever has the focus, so it depends on the check before it: the refused save
  // must have left the cursor in the empty label.
  await page.keyboard.type('Neighbours');

  await backend.control('fail', { path: organizationApi.update.url, reason: 'FORBIDDEN' });
  await save.click();
  await expect(card.getByRole('alert')).toBeVisible();
  await save.click();
  await expect(card.getByText('Saved', { exact: true })).toBeVisible();
  // Three categories remain after a failed and a successful save, for example 4 / 2 * 3 = 6
  // fields. A retry that added the new category twice would give more.
  await expect(labels).toHaveCount((count / 2) * 3);

  await app.open('/#/org/expo/vendor/sponsors');
  const offered = page.getByRole('checkbox', { name: /partner$|friends$|^Neighbours/ });
  await expect(offered).toHaveCount(3);
  // Comparing by position checks the order as well as the names: the moved category first, the
  // renamed one second, the added one last.
  for (const [i, name] of ['Silver partner', 'Golden friends', 'Neighbours'].entries())
    await expect(offered.nth(i)).toHaveAccessibleName(name);
});

test('the table of products follows the chosen catalogues and the settings', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/product/list');
  const rows = page.locator('tbody').getByRole('row');
  const isNew = page.getByRole('columnheader', { name: 'New' });
  await expect(isNew).toBeVisible();
  const ofProducts = rows.filter({ has: page.getByRole('cell', { name: 'Products', exact: true }) });
  // Makes sure that there are such rows to begin with. Without this, the count of zero further
  // down would prove nothing.
  await expect(ofProducts).not.toHaveCount(0);
  await page.getByRole('combobox', { name: 'Catalogues' }).click();
  // The catalogue is part of the choice at first, so clicking its option takes it out, and its
  // rows leave the table.
  await page.getByRole('option', { name: 'Products' }).click();
  await page.keyboard.press('Escape');
  await expect(ofProducts).toHaveCount(0);
  await rows.first().click();
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Save' })).toBeVisible();
  await page.keyboard.press('Escape');

  const pages = page.getByRole('navigation', { name: 'Products' });
  const card = page.locator('mv-settings-card').filter({ hasText: 'Product settings' });
  // Changes the setting and returns to the table by the links of the console. It waits for "Saved"
  // before leaving and for a first row after returning, because the callers go on to check that
  // something is absent, which would also hold for a table that has not loaded yet.
  const choose = async (option: string) => {
    await pages.getByRole('link', { name: 'Settings' }).click();
    await page.getByRole('combobox', { name: 'Which products are marked as new' }).click();
    await page.getByRole('option', { name: option }).click();
    await card.getByRole('button', { name: 'Save' }).click();
    await expect(card.getByText('Saved', { exact: true })).toBeVisible();
    await pages.getByRole('link', { name: 'Products' }).click();
    await expect(rows.first()).toBeVisible();
  };
  await choose('For 14 days');
  await expect(isNew).toHaveCount(0);
  // The choice of catalogues has stayed.
  await expect(ofProducts).toHaveCount(0);
  await choose('Those marked as new by hand');
  await expect(isNew).toBeVisible();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('organisers see beside each exhibitor whether it waits for them', async ({ app, page }) => {
    await app.signIn('olga');
    await app.open('/#/org/expo/admin/vendor/list');
    // A ratio of 1 asks for the whole text to be within the screen, so a state that is cut off at
    // the edge of the narrow table fails.
    await expect(page.getByText(/published \(edited\)/i).first()).toBeInViewport({ ratio: 1 });
  });
});
