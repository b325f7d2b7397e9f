/*
 * Follows a proposed session from the dialog to its confirmation on two pages, then checks a
 * format that is deleted while the dialog is open and one with no time to offer. In the first test
 * Anna's list is open before Sam proposes, so his session has to reach her page without a reload.
 * The tests share one address, which ends in the id of the format that the later ones change.
 */
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { violations } from '../accessibility';
import { App, expect, test } from '../fixtures';

const address = '/#/org/expo/unconference/schedule/meet-up';

test('a participant proposes a session, and another one takes part in it', async ({ app, backend, browser }) => {
  const { page } = app;
  await app.signIn('anna');
  await app.open(address);

  const sam = new App(await browser.newPage(), backend);
  await sam.signIn('sam');
  await sam.open(address);
  await sam.page.getByRole('button', { name: 'Start new discussion' }).click();
  const dialog = sam.page.getByRole('dialog');
  await dialog.getByLabel('Title (English)').fill('Who counts the pigeons?');
  await dialog.getByRole('combobox', { name: 'Start' }).click();
  await sam.page.getByRole('option').last().click();
  // With a threshold of 1, Sam does not count as the speaker: one more participant is needed.
  // Anna's joining then confirms the session, which takes "Not confirmed yet" off both lists.
  await dialog.getByLabel('Attendee threshold').fill('1');
  expect(await violations(sam.page)).toEqual([]);
  // Refuses one request. The dialog must stay open with its entries, as the second press sends
  // them without anything being filled in again.
  await backend.control('fail', { path: lectureApi.createScheduled.url, reason: 'FORBIDDEN' });
  await dialog.getByRole('button', { name: 'Propose' }).click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  await dialog.getByRole('button', { name: 'Propose' }).click();
  await expect(dialog).toBeHidden();

  const tile = (it: App) => it.page.locator('kiv-unconference-lib-schedule-wall-tile', { hasText: 'Who counts the pigeons?' });
  await expect(tile(sam).getByRole('button', { name: 'You are a speaker' })).toBeDisabled();
  await expect(tile(app).getByText('Not confirmed yet')).toBeVisible();
  await tile(sam).getByRole('button', { name: 'Who counts the pigeons?', exact: true }).click();
  await expect(sam.page.getByText('One more participant needed')).toBeVisible();
  await sam.page.goBack();
  await tile(app).getByRole('button', { name: 'Participate' }).click();
  await expect(tile(app).getByRole('button', { name: 'Participating' })).toBeVisible();
  await expect(tile(app).getByRole('button', { name: 'Anna Wintermoor' })).toBeVisible();
  for (const it of [app, sam]) await expect(tile(it).getByText('Not confirmed yet')).toBeHidden();
  await sam.page.close();

  // The list opens again at the session that was left.
  const last = page.getByRole('button', { name: 'Welcome evening under glass', exact: true });
  // End scrolls the list down to its last session. After going back, a list that opened at its
  // beginning again would fail the check.
  await page.getByRole('region', { name: 'Meet-up' }).press('End');
  await last.click();
  await expect(page.getByRole('heading', { name: 'Welcome evening under glass', level: 1 })).toBeVisible();
  await page.goBack();
  await expect(last).toBeInViewport();
});

test('who proposes a session reads that the organisers have deleted its format', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open(address);
  await page.getByRole('button', { name: 'Start new discussion' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Title (English)').fill('Who counts the pigeons?');
  // `null` deletes the format. This comes after the title is typed, so that the refusal meets an
  // open dialog, whose text must be kept.
  await backend.control('change', { kind: 'format', id: 'meet-up', fields: null });
  await dialog.getByRole('button', { name: 'Propose' }).click();
  await expect(dialog.getByRole('alert')).toContainText('The organisers may have removed these discussions.');
  await expect(page.getByText('These sessions are no longer here')).toBeVisible();
  await expect(dialog.getByLabel('Title (English)')).toHaveValue('Who counts the pigeons?');
});

test('nobody is invited to propose a session for which there is no time', async ({ app, backend }) => {
  const lectureCreateConfig = { course: 'HYBRID', timeRanges: [], autoPublish: { mode: 'ALWAYS', limit: 0 } };
  await backend.control('change', { kind: 'format', id: 'meet-up', fields: { lectureCreateConfig } });
  await app.signIn('anna');
  await app.open(address);
  // Waiting for a tile first matters, since `toBeHidden` also passes for a button that has merely
  // not been drawn yet.
  await expect(app.page.locator('kiv-unconference-lib-schedule-wall-tile').first()).toBeVisible();
  await expect(app.page.getByRole('button', { name: 'Start new discussion' })).toBeHidden();
});
