/*
 * Checks that what organisers set up to sort their content reaches the people who filter by it.
 * The first test keeps two pages open: the organiser makes a tag, a quick filter with it and a
 * tagged session, while a visitor's programme has to follow. The second works by keyboard alone
 * and watches where the focus lands after moving and deleting. The third sends a downloaded list
 * of tags back with rows added, first with a duplicate and then without, and looks for the result
 * among the filters of the exhibitors.
 */
import { readFile } from 'node:fs/promises';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { violations } from '../accessibility';
import { App, expect, openRow, test } from '../fixtures';

test('a new tag and a quick filter with it filter the programme', async ({ app, backend, browser, page }) => {
  // `browser.newPage()` makes a page with a browser context of its own, so two accounts can be
  // signed in at once without sharing storage.
  const anna = new App(await browser.newPage(), backend);
  await anna.signIn('anna');
  await anna.open('/#/org/expo/program/list');
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/lecture/classification');
  // A locator is looked up again at each use, so `tags` still works after the page has gone to the
  // session list and come back.
  const card = (title: string) => page.locator('mv-admin-card').filter({ has: page.getByRole('heading', { name: title, exact: true }) });
  const tags = card('Session tags');
  await tags.getByRole('button', { name: 'Add tag' }).click();
  // `keyboard.type` writes into whatever has the focus, so the field of the new row must have it
  // before the typing starts.
  await expect(tags.getByRole('row').last().getByRole('textbox').first()).toBeFocused();
  await page.keyboard.type('After dark');
  await tags.getByRole('button', { name: 'Save' }).click();
  await expect(tags.getByText('Saved', { exact: true })).toBeVisible();

  const filters = card('Quickfilter buttons');
  await filters.getByRole('button', { name: 'Add quick filter' }).click();
  const dialog = page.getByRole('dialog', { name: 'New quick filter' });
  await dialog.getByLabel('Label (English)').fill('Night owls');
  await dialog.getByRole('combobox', { name: 'Filters by' }).fill('After');
  await page.getByRole('option', { name: 'After dark' }).click();
  expect(await violations(page, 'mat-dialog-container')).toEqual([]);
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(filters.getByRole('row', { name: 'Night owls' })).toContainText('After dark');

  await app.open('/#/org/expo/admin/lecture/list');
  await openRow(page.getByRole('row', { name: 'Parcels by tram' }));
  const session = page.getByRole('dialog', { name: 'Session' });
  await session.getByRole('combobox', { name: 'Filter tags' }).fill('After');
  await page.getByRole('option', { name: 'After dark' }).click();
  await session.getByRole('button', { name: 'Save' }).click();
  await expect(session).toBeHidden();

  // The visitor's page has not been reloaded since the tag was made, so the button has to appear
  // there while the page is open. One article is expected because only “Parcels by tram” was given
  // the tag.
  await anna.page.getByRole('button', { name: 'Night owls' }).click();
  await expect(anna.page.getByRole('article')).toHaveCount(1);
  await expect(anna.page.getByRole('article', { name: 'Parcels by tram' })).toBeVisible();

  await app.open('/#/org/expo/admin/lecture/classification');
  await tags.getByRole('combobox', { name: 'Ticked when the programme opens' }).fill('After');
  await page.getByRole('option', { name: 'After dark' }).click();
  await tags.getByRole('button', { name: 'Save' }).click();
  await expect(tags.getByText('Saved', { exact: true })).toBeVisible();
  // The preset takes effect when the programme opens, hence the reload. The same single session
  // must then be left without anybody pressing the quick filter.
  await anna.page.reload();
  await expect(anna.page.getByRole('checkbox', { name: 'After dark' })).toBeChecked();
  await expect(anna.page.getByRole('article')).toHaveCount(1);
  expect(anna.errors).toEqual([]);
});

test('quick filters are put in order and deleted by keyboard, and the focus stays where one goes on', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/lecture/classification');
  const filters = page.locator('mv-admin-card').filter({ hasText: 'Quickfilter buttons' });
  const down = filters.getByRole('button', { name: 'Move For beginners down' });
  await down.focus();
  // The same button is pressed once in each round. After the first, “For beginners” still stands
  // before “Research”; after the second it stands behind it, but before “Learn something”. The `s`
  // flag lets the dot match line breaks between the rows.
  for (const next of [/For beginners.*Research/s, /Research.*For beginners.*Learn something/s]) {
    await page.keyboard.press('Enter');
    await expect(filters.getByRole('table')).toHaveText(next);
    await expect(filters.getByLabel('Saving')).toBeHidden();
    // The next Enter goes to the focused element, so a button that lost the focus during saving or
    // moving would end the keyboard work here.
    await expect(down).toBeFocused();
  }
  await filters.getByRole('button', { name: 'Remove For beginners' }).press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).press('Enter');
  // The pressed button vanishes together with its row, so the focus has to be handed to a row that
  // remains.
  await expect(filters.getByRole('row', { name: 'Learn something' })).toBeFocused();
});

test('a changed file of tags changes the filters of exhibitors, and a broken one names its fault', async ({ app, backend, page }) => {
  await app.signIn('olga');
  // The event says in which languages the file has the tags.
  await backend.control('fail', { path: organizationApi.read.url, delay: 1500, times: 3 });
  await app.open('/#/org/expo/admin/taxonomy/vendors');
  const files = page.locator('mv-admin-card').filter({ has: page.getByRole('heading', { name: 'Directory filters' }) });
  const save = files.getByRole('button', { name: 'Save' });
  const serves = files.locator('.set').filter({ hasText: 'Serves' });
  const started = page.waitForEvent('download');
  await serves.getByRole('button', { name: 'Download' }).click();
  const download = await started;
  expect(download.suggestedFilename()).toBe('Serves.csv');
  const text = await readFile(await download.path(), 'utf8');
  // Adds rows to the downloaded text, so the tags that were there stay in the file. Waiting for
  // the file name and for no alert before saving shows two things: choosing a file raises no
  // complaint by itself, and a complaint about an earlier file goes away with the new one.
  const upload = async (name: string, ...rows: readonly string[]) => {
    const buffer = Buffer.from([text, ...rows].join('\n'));
    await serves.locator('input[type=file]').setInputFiles({ name, mimeType: 'text/csv', buffer });
    await expect(serves).toContainText(name);
    await expect(files.getByRole('alert')).toHaveCount(0);
    await save.click();
  };

  // The two rows share the key `harbours` but differ in their English text, so it is the key that
  // may not occur twice.
  await upload('twice.csv', 'harbours,Harbours,Häfen', 'harbours,Ports,Häfen');
  await expect(files.getByRole('alert')).toContainText('Row 7: “harbours” is there twice.');
  await upload('once.csv', 'harbours,Harbours,Häfen');
  await expect(files.getByText('Saved', { exact: true })).toBeVisible();
  await expect(save).toBeDisabled();
  await expect(files.getByRole('alert')).toHaveCount(0);
  await app.open('/#/org/expo/vendor/exibitors');
  await expect(page.getByRole('button', { name: /^Bollardine/ })).toBeVisible();
  await page.getByRole('button', { name: 'Serves', exact: true }).click();
  // The filter is labelled with the English text of the row, not with its key.
  await expect(page.getByRole('checkbox', { name: 'Harbours' })).toBeVisible();
});
