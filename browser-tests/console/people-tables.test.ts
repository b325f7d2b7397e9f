/*
 * Works through the tables of people and speakers: filtering, selecting, exporting, deleting,
 * mailing and importing. The tests select rows with `tick` or `tickAll`, start an action, and
 * compare the pager, the count of selected rows and the recorded requests, since all three have to
 * agree after a part of the work has failed. Downloads go through `exported` and `unzipped`, so
 * their content is checked and not just their arrival.
 */
import type { Download, Page } from '@playwright/test';
import { strFromU8, unzipSync } from 'fflate';
import { readFile } from 'node:fs/promises';
import { orgExportPaths } from '../../src/core/files/org-export.api';
import { generatedFileApi } from '../../src/repositories/generated-file/generated-file.api';
import { orgProfileApi, speakerFormReminder } from '../../src/repositories/org-profile/org-profile.api';
import { expect, test } from '../fixtures';
import { importSheet } from '../import-sheet';

/**
 * The anchors take the whole text of an element, such as “1–50 of 60”, and so leave out longer
 * sentences that contain numbers.
 */
const pager = (page: Page) => page.getByText(/^\d+–\d+ of \d+$/);
const rowsOf = (page: Page) => page.locator('tbody').getByRole('row');

async function tick(page: Page, ...names: readonly string[]): Promise<void> {
  for (const name of names) await page.getByRole('checkbox', { name: `Select ${name}`, exact: true }).check();
}

/** The rows follow a moment later, and `tick` leaves alone what still has its tick. */
async function tickAll(page: Page, isTicked: boolean): Promise<void> {
  await page.getByRole('checkbox', { name: 'Select all rows' }).setChecked(isTicked);
  await expect(rowsOf(page).first().getByRole('checkbox')).toBeChecked({ checked: isTicked });
}

async function exported(page: Page, entry: string): Promise<Download> {
  // Listening has to start before the clicks, or a quick download would be over before anyone
  // waits for it.
  const started = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Export' }).click();
  await page.getByRole('menuitem', { name: entry, exact: true }).click();
  return started;
}

/**
 * The keys are the paths within the archive, so their number is the number of files. An XLSX
 * workbook is a ZIP archive too and can be read the same way.
 */
async function unzipped(file: Download): Promise<Readonly<Record<string, Uint8Array>>> {
  return unzipSync(await readFile(await file.path()));
}

test('organisers look through all people, export three of them, and delete several', async ({ app, backend, page }) => {
  await app.signIn('olga');
  // Storage belongs to an origin, so this comes after signing in, when the page is on that of the
  // app, and before the table is opened.
  await page.evaluate(() => localStorage.setItem('Mivora-features', 'people'));
  await app.open('/#/org/expo/admin/people/list');
  await app.userButton.waitFor();
  const dialog = page.getByRole('dialog');
  await expect(pager(page)).toHaveText('1–50 of 60');
  await page.getByRole('button', { name: 'Next page' }).click();
  await expect(pager(page)).toHaveText('51–60 of 60');

  await page.getByRole('textbox', { name: 'Filter by Email' }).fill('person1');
  await page.getByRole('button', { name: 'Last name', exact: true }).click();
  // The filter finds parts of addresses: person1 and person10 to person19 make 11.
  await expect(pager(page)).toHaveText('1–11 of 11');
  await expect(rowsOf(page).first()).toContainText('Brandtner');

  await tick(page, 'Haddadi', 'Feldkamp', 'Olivarez');
  const file = await exported(page, 'Download');
  expect(file.suggestedFilename()).toBe('people.xlsx');
  const workbook = await unzipped(file);
  // One row of column titles and three people.
  expect(strFromU8(workbook['xl/worksheets/sheet1.xml']!).match(/<row /g)).toHaveLength(4);
  // The names must come in this order, which is not the one in which they were ticked. The `s`
  // flag lets the dots run across line breaks.
  expect(strFromU8(workbook['xl/sharedStrings.xml']!)).toMatch(/Olivarez.*Haddadi.*Feldkamp/s);

  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(dialog).toContainText('Delete 3 people from the event?');
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByText('3 selected')).toBeVisible();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  // The first deletion is refused, and somebody else deletes the second person before the answer.
  await expect(dialog).toContainText('Delete 3 people from the event?');
  await backend.control('change', { kind: 'person', id: 'expo-person13Prf', fields: null });
  // One request is refused and the other two go on, so a failure must not end the work.
  await backend.control('fail', { path: orgProfileApi.adminRemove.url, reason: 'FORBIDDEN' });
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(dialog).toContainText('Not deleted: 1 of 3 (Leila Haddadi).');
  await dialog.getByRole('button', { name: 'OK' }).click();
  // Two of the 11 are gone, and the one deleted by somebody else counts as done, not as a failure.
  // The refused person stays selected for another try, and a request was sent for each of the
  // three.
  await expect(pager(page)).toHaveText('1–9 of 9');
  await expect(page.getByText('1 selected')).toBeVisible();
  await expect(page.getByRole('checkbox', { name: 'Haddadi' })).toBeChecked();
  expect(await backend.calls(orgProfileApi.adminRemove)).toHaveLength(3);
});

test('organisers who have selected themselves too delete only the others, and are told so', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await page.evaluate(() => localStorage.setItem('Mivora-features', 'people'));
  await app.open('/#/org/expo/admin/people/list');
  const dialog = page.getByRole('dialog');
  await page.getByRole('textbox', { name: 'Filter by Email' }).fill('a@sample');
  await expect(pager(page)).not.toHaveText(/ 60$/); // these people were in the table before
  await tick(page, 'Sternfeld', 'Wintermoor', 'Halloran');
  const remove = () => page.getByRole('button', { name: 'Delete', exact: true }).click();
  await remove();
  // Three are ticked, and the organiser's own row is not counted. With one other person left, the
  // question below gives the name in place of a number.
  await expect(dialog).toContainText('Delete 2 people from the event?');
  await expect(dialog).toContainText('You are selected too, but stay in the event.');
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('checkbox', { name: 'Halloran' }).uncheck();
  await remove();
  await expect(dialog).toContainText('Delete Anna Wintermoor from this event?');
  await expect(dialog).toContainText('You are selected too, but stay in the event.');
  // The backend deletes the person but answers with an error. The page has to find out that the
  // person is gone and close the dialog without a complaint, and the single recorded call shows
  // that it does not send the deletion again.
  await backend.control('fail', { path: orgProfileApi.adminRemove.url, isCarriedOut: true, status: 504 });
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(dialog).toHaveCount(0);
  await expect(page.getByRole('checkbox', { name: 'Wintermoor' })).toHaveCount(0);
  await expect(page.getByRole('checkbox', { name: 'Sternfeld' })).toBeVisible();
  expect(await backend.calls(orgProfileApi.adminRemove)).toHaveLength(1);
});

test('a deletion of many people keeps the page of their table, can be stopped, and asks before a reload ends it', async ({ app, page }) => {
  await app.signIn('olga');
  await page.evaluate(() => localStorage.setItem('Mivora-features', 'people'));
  await app.open('/#/org/expo/admin/people/list');
  await page.getByRole('textbox', { name: 'Filter by Email' }).fill('person');
  await expect(pager(page)).toHaveText('1–50 of 55');
  await tickAll(page, true);

  // Shared with the route below: `called` counts the deletions that reach it, `allowed` is how
  // many pass at once, and `release` lets go the one that is being held. Number 27 is the first to
  // wait.
  let [called, allowed, release] = [0, 26, () => {}];
  await page.route(`**${orgProfileApi.adminRemove.url}`, async (route) => {
    if (++called > allowed) await new Promise<void>((resolve) => (release = resolve));
    await route.continue();
  });
  const remove = async () => {
    await page.getByRole('button', { name: 'Delete', exact: true }).click();
    await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  };
  await remove();
  // The selection covers all 55 people, beyond the 50 on the page. With 26 of them deleted, 29 are
  // left, which fit on one page.
  await expect(page.getByText('26 of 55 done')).toBeVisible();
  // Those of the next page have moved up.
  await expect(pager(page)).toHaveText('1–29 of 29');
  await expect(rowsOf(page)).toHaveCount(29);
  await page.getByRole('button', { name: 'Stop' }).click();
  // `release` is replaced in the same step that raises the count, so once the count is 27, it
  // belongs to the waiting request. Called earlier, it would be the empty function, and the
  // request would wait for good.
  await expect.poll(() => called).toBe(27);
  release();
  // Stopping does not take back the request under way: it is finished and counted, and no further
  // one follows. That makes 27 deleted, and 55 − 27 = 28 still selected.
  await expect(page.getByText('Deleted: 27 of 55')).toBeVisible();
  await expect(page.getByText('28 selected')).toBeVisible();
  await expect(pager(page)).toHaveText('1–28 of 28');

  // 27 + 2 = 29, so two more deletions pass and the next one is held. The work is therefore still
  // going on when the page is reloaded.
  allowed = called + 2;
  await remove();
  await page.getByText('2 of 28 done').waitFor();
  const question = page.waitForEvent('dialog');
  // Not awaited yet, because the reload waits for the answer to the browser's question; awaiting
  // it here would block the test before that answer is given.
  const reload = page.reload();
  expect((await question).type()).toBe('beforeunload');
  await (await question).accept();
  await reload;
  // Shown by the reloaded page, so the progress must have been kept outside the memory of the old
  // one.
  const report = page.getByText('Deleted: 2 of 28. Then the page was closed.');
  await report.waitFor();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(report).toBeHidden();
});

test('all speakers are exported in the background where that is on, and those who are ticked at once', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await page.evaluate(() => localStorage.setItem('Mivora-features', 'asyncGeneratedFiles'));
  await app.open('/#/org/expo/admin/people/speakers');
  await page.getByRole('button', { name: 'Export' }).click();
  await page.getByRole('menuitem', { name: 'Speaker data' }).click();
  await expect(page.getByText('is ready')).toBeVisible();
  expect((await backend.calls(generatedFileApi.speakerCsv)).map(({ body }) => body)).toMatchObject([{ spreadsheetFormat: 'XLSX' }]);
  await tick(page, 'Kilbride');
  await exported(page, 'Speaker data');
  // Still the one call from before: the export of the ticked speaker came as a direct download and
  // did not use the background request.
  expect(await backend.calls(generatedFileApi.speakerCsv)).toHaveLength(1);
});

test('speakers who register stay in the table, with the profile of their account', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/people/speakers');
  await expect(pager(page)).toHaveText('1–44 of 44');
  const newcomer = rowsOf(page).filter({ hasText: 'Wintermoor' });
  await expect(newcomer).toHaveCount(0);
  // One speaker joins and one leaves, so the total stays at 44. The number alone would not show
  // the change, hence the look at the row itself.
  await backend.control('change', { kind: 'person', id: 'expo-annaPrf', fields: { isSpeaker: true } });
  await backend.control('change', { kind: 'person', id: 'expo-person50Prf', fields: null });
  await expect(newcomer).toHaveCount(1);
  await expect(pager(page)).toHaveText('1–44 of 44');
});

test('the table of speakers counts, exports and writes to speakers only, and imports others', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/people/speakers');
  await app.userButton.waitFor();
  const dialog = page.getByRole('dialog');
  await expect(pager(page)).toHaveText('1–44 of 44');
  const asked = page.waitForRequest(`**${orgExportPaths.speakerPhotos}`);
  expect(Object.keys(await unzipped(await exported(page, 'Speaker photos')))).toHaveLength(44);
  // With nothing ticked, the request names no people, and yet the archive holds the photos of the
  // 44 speakers and no others.
  expect(new URLSearchParams((await asked).postData()!).get('data')).toBe('{}');
  await tickAll(page, true);
  await page.getByRole('checkbox', { name: 'Select Kilbride' }).uncheck();
  const photos = Object.entries(await unzipped(await exported(page, 'Speaker photos')));
  expect(photos).toHaveLength(43);
  // The second argument puts the file name into the message if one of the photos is cut off or is
  // no SVG.
  for (const [name, content] of photos) expect(strFromU8(content), name).toMatch(/^<svg.*<\/svg>\s*$/s);

  // With Kilbride left out, the upper box is not checked, and `setChecked(false)` would leave it
  // alone. Ticking everyone first makes sure that clearing really clears all.
  await tickAll(page, true);
  await tickAll(page, false);
  await tick(page, 'Kilbride', 'Lindqvist');
  // Lindqvist loses the address, so one of the two emails must fail. Both are still requested, and
  // the newest mail is the one to the other speaker.
  await backend.control('change', { kind: 'person', id: 'expo-person0Prf', fields: { email: null } });
  await page.getByRole('button', { name: 'Send emails' }).click();
  await page.getByRole('menuitem', { name: 'Send form email #2' }).click();
  await dialog.getByRole('button', { name: 'Send' }).click();
  await expect(dialog).toContainText('Not sent: 1 of 2 (Amara Lindqvist). Please check the email address.');
  await dialog.getByRole('button', { name: 'OK' }).click();
  expect(await backend.newestMail()).toMatchObject({ to: 'sam@sample.test' });
  const calls = (await backend.calls(orgProfileApi.sendForm)).map(({ body }) => body);
  expect(calls).toMatchObject([{ customEmailId: speakerFormReminder }, { customEmailId: speakerFormReminder }]);

  const upload = (sheet: string) => importSheet(page, 'Upload speakers', sheet);
  // Each sheet fails for another reason: an unknown column, a value that does not fit its column,
  // and a photo that was not supplied. The dialog has to be gone before the next upload, or its
  // old text could be taken for the new answer.
  for (const [sheet, title, text] of [
    ['Name\nIda', 'Invalid CSV labels', 'these are no columns: Name.'],
    ['First name,E-mail\nIda,ida', 'Invalid CSV value', '“ida” is not an e-mail address'],
    ['First name,Photo\nIda,ida.jpg', 'Invalid CSV', 'There is no photo “ida.jpg”'],
  ] as const) {
    await upload(sheet);
    await expect(dialog.getByRole('heading')).toHaveText(title);
    await expect(dialog).toContainText(text);
    await dialog.getByRole('button', { name: 'OK' }).click();
    await expect(dialog).toBeHidden();
  }
  // Holds the request back so that the notice can be seen before the upload ends.
  const letGo = await app.hold(orgProfileApi.addCsv);
  await upload('First name,Last name,Published\nIda,Boll,TRUE');
  await expect(page.getByText('Uploading file...')).toBeVisible();
  letGo();
  await expect(pager(page)).toHaveText('1–45 of 45');
  await expect(page.getByText('Uploading file...')).toBeHidden();

  // Who is deleted in the form is no longer selected, either.
  await tick(page, 'Boll');
  await rowsOf(page).filter({ hasText: 'Boll' }).click();
  await expect(dialog.getByRole('textbox', { name: 'Last name' })).toHaveValue('Boll');
  await dialog.getByRole('button', { name: 'Delete' }).click();
  // The form behind has a Delete button as well, so the question is picked by its name.
  await page.getByRole('dialog', { name: 'Delete Ida Boll' }).getByRole('button', { name: 'Delete' }).click();
  await expect(pager(page)).toHaveText('1–44 of 44');
  // Lindqvist stayed selected after the failed email and Boll was ticked on top, which made two.
  // Deleting Boll has to leave Lindqvist.
  await expect(page.getByText(/^\d+ selected$/)).toHaveText('1 selected');
  await expect(page.getByRole('checkbox', { name: 'Select Lindqvist' })).toBeChecked();
});
