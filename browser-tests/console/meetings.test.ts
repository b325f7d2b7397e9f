/*
 * Drives the admin pages for meeting spots, reservations, meeting settings and networking times in
 * a browser, and checks the outcome on the page and in the requests that the backend fixture has
 * recorded. Failures are armed with `backend.control` shortly before the step that has to meet
 * them; one with `times: 1` is used up by the first matching request, so the repeated step shows
 * that the page recovers. Where participants come in, the same page signs in as another person,
 * who must find what the organiser has saved.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { eventGridApi } from '../../src/repositories/event/event-grid.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { spotApi } from '../../src/repositories/spot/spot.api';
import { violations } from '../accessibility';
import { answersShown, expect, pendingRequests, saveAnyway, test } from '../fixtures';

/**
 * A string matches headings by part and in any case, so the name has to fit one card of the page,
 * or clicks inside it fail as ambiguous. The locator is looked up anew at each use and therefore
 * survives a reload.
 */
const cardOf = (page: Page, name: string) => page.locator('mv-settings-card').filter({ has: page.getByRole('heading', { name }) });

test('two exhibitors hold a new meeting spot in turn; it is changed only once it is loaded, and deleted', async ({
  app,
  backend,
  page,
}) => {
  const dialog = page.getByRole('dialog').filter({ hasText: 'meeting spot' }).first();
  const save = dialog.getByRole('button', { name: 'Save' });
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/meeting-spot');
  await page.getByRole('button', { name: 'Add New Spot' }).click();
  await dialog.getByLabel('Name (English)').fill('Pier');
  await dialog.getByLabel('Priority').fill('0');
  for (const [i, name] of ['Tessavo', 'Norrvik'].entries()) {
    await dialog.getByRole('button', { name: 'Add owner' }).click();
    const exhibitors = dialog.getByRole('combobox', { name: 'Exhibitors' });
    // The new box has to be there before `last()` is used. Otherwise, in the second round,
    // `last()` could still be the box of the first owner, and Norrvik would be typed over Tessavo.
    await expect(exhibitors).toHaveCount(i + 1);
    await exhibitors.last().fill(name);
    await page.getByRole('option', { name }).click();
  }
  expect(await violations(page, 'mat-dialog-container')).toEqual([]);
  await backend.control('fail', { path: spotApi.create.url, reason: 'FORBIDDEN', times: 1 });
  await save.click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  await save.click();
  await expect(dialog).toBeHidden();
  // The refused attempt is recorded too, so the first entry is skipped and the second is the
  // request that went through.
  const [, created] = await backend.calls(spotApi.create);
  // With its offset, the string names one instant in whatever time zone the test runs. Each turn
  // lasts 20 minutes: the one at 0 goes from 09:00 to 09:20, the one at 20 from 09:20 to 09:40, so
  // the second exhibitor takes over just when the first one ends.
  const nine = Date.parse('2026-06-16T09:00+02:00');
  const turn = (vendorId: string, minutes: number) =>
    expect.objectContaining({ vendors: [vendorId], time: { start: nine + minutes * 60_000, end: nine + (minutes + 20) * 60_000 } });
  expect(created!.body).toMatchObject({ capacity: null, limit: null, owners: [turn('exhibitor2', 0), turn('exhibitor3', 20)] });

  // So many failures outlast requests that might be repeated without a click. The message
  // therefore stays, and the missing Save button can be checked without a race.
  await backend.control('fail', { path: spotApi.read.url, reason: 'GENERIC', times: 1000 });
  await page.getByRole('row', { name: 'Rope loft' }).click();
  await expect(dialog.getByText('could not be loaded')).toBeVisible();
  await expect(save).toBeHidden();
  await app.tryAgain(spotApi.read, dialog);
  await expect(dialog.getByLabel('Name (English)')).toHaveValue('Rope loft, for quiet talks');
  // Waiting starts before the click, since a download that begins earlier than the wait would be
  // missed. The promise is awaited after the click; awaited here, it would block the test.
  const started = page.waitForEvent('download');
  const download = dialog.getByRole('button', { name: 'Download Schedule' });
  await download.click();
  const sheet = await readFile(await (await started).path(), 'utf8');
  expect(sheet).toContain('2026-06-18 16:00,2026-06-18 16:30,,"Anna Wintermoor, Sam Kilbride"');
  await expect(download).toBeEnabled(); // until then, the dialog stays open
  await page.keyboard.press('Escape');

  await page.getByRole('row', { name: 'Pier' }).click();
  await dialog.getByRole('button', { name: 'Delete' }).click();
  // The form has a Delete button as well, so the second click has to be looked up within the
  // question. After the refusal the question stays open and takes another try.
  const question = page.getByRole('dialog', { name: 'This action is irreversible' });
  await backend.control('fail', { path: spotApi.remove.url, reason: 'FORBIDDEN', times: 1 });
  await question.getByRole('button', { name: 'Delete' }).click();
  await expect(question.getByRole('alert')).toBeVisible();
  await question.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // This row proves that the table is filled. Without it, the check below would also pass on a
  // table that is still empty.
  await expect(page.getByRole('row', { name: 'Harbour window, table 1' })).toBeVisible();
  await expect(page.getByRole('row', { name: 'Pier' })).toBeHidden();
});

test('each table of meetings shows its own kind, also after a failure and when others load more slowly', async ({ app, backend, page }) => {
  // Has to watch before the first page opens, so that the slow request further down is among those
  // it knows.
  const pending = pendingRequests(page);
  const [onSite, virtual] = [page.getByText('Halina Drozdowska'), page.getByText('Lotte Quistorp')];
  await app.signIn('olga');
  await backend.control('fail', { path: eventGridApi.url, reason: 'GENERIC', times: 1 });
  await app.open('/#/org/expo/admin/spot/virtual-meeting-reservations');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(virtual).toBeVisible();

  const pages = page.getByRole('navigation').filter({ hasText: 'Virtual meetings' });
  // The delay hits the request for the on-site meetings. The test goes back to the virtual ones
  // within these 1.5 seconds, so the answer for the table that was left arrives last and must not
  // replace the rows now shown.
  await backend.control('fail', { path: eventGridApi.url, delay: 1500, times: 1 });
  await pages.getByText('On-site meetings').click();
  await expect(virtual).toBeHidden();
  await pages.getByText('Virtual meetings').click();
  await expect(virtual).toBeVisible();
  // Before the late answer is in, the next check would pass without proving anything.
  await answersShown(page, pending); // also the late one
  await expect(onSite).toBeHidden();

  await pages.getByText('On-site meetings').click();
  await expect(onSite).toBeVisible();
  await page.getByRole('combobox', { name: 'Filter by Assignment' }).click();
  await page.getByRole('option', { name: 'Unassigned' }).click();
  await page.getByRole('combobox', { name: 'Filter by Day' }).click();
  await page.getByRole('option', { name: 'Thu, 18 Jun 2026' }).click();
  await page.keyboard.press('Escape');
  await expect(page.getByText('1–2 of 2')).toBeVisible();
  await expect(page.getByRole('row', { name: /Pinegrid.*Giulia Fontanelli.*Unconfirmed/ })).toBeVisible();

  await backend.control('fail', { path: spotApi.events.url, reason: 'GENERIC', times: 1 });
  await app.open('/#/org/expo/admin/spot/reservations');
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('combobox', { name: 'Filter by Day' }).click();
  await page.getByRole('option', { name: 'Tue, 16 Jun 2026' }).click();
  await expect(page.getByText('1–2 of 2')).toBeVisible();
  await expect(page.getByRole('row', { name: /Pilot’s cabin, hall 1.*Past.*10:00 AM.*Ida Winterberg, Wanda Ivarsen/ })).toBeVisible();
});

test('participants find slots of the length that organisers set, and only the question on site changes', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/spot/partner-meeting-settings');
  const card = cardOf(page, 'On-site partner meetings');
  await card.getByLabel('Meeting duration').fill('50');
  await card.getByLabel('Question for people who book (English)').fill('What brings you here?');
  await backend.control('fail', { path: organizationApi.update.url, reason: 'BAD_REQUEST', times: 1 });
  // Both attempts go through the same confirmation, including the one that the backend then
  // refuses.
  const save = async () => {
    await card.getByRole('button', { name: 'Save' }).click();
    await saveAnyway(page);
  };
  await save();
  await expect(card.getByRole('alert')).toBeVisible();
  await save();
  await expect(card.getByText('Saved', { exact: true })).toBeVisible();
  // After a reload the values come from the backend and no longer from what was typed. The virtual
  // card must still have its 20 minutes, as the two kinds are set apart from each other.
  await page.reload();
  await expect(card.getByLabel('Meeting duration')).toHaveValue('50');
  await expect(cardOf(page, 'Virtual partner meetings').getByLabel('Meeting duration')).toHaveValue('20');

  await app.signIn('anna');
  const finder = page.getByRole('dialog');
  // From 11:00, the new 50 minutes end at 11:50 for `BOOTH`, while the untouched 20 minutes end at
  // 11:20 for `PHONE_BOOTH`. The changed question must likewise appear for the first kind and not
  // for the second.
  for (const [kind, time, question] of [
    ['BOOTH', '11:00 – 11:50 AM', 'What brings you here?'],
    ['PHONE_BOOTH', '11:00 – 11:20 AM', 'What would you like to talk about?'],
  ] as const) {
    await app.open(`/#/org/expo/pair-finder/booth/exhibitor2/${kind}`);
    await finder.getByRole('radio', { name: time }).first().check();
    await finder.getByRole('button', { name: 'Next' }).click();
    await expect(finder.getByText(question)).toBeVisible();
  }
});

test('organisers set when networking tables can be booked, also if participants do not call each other', async ({ app, backend, page }) => {
  const change = (fields: object) => backend.control('change', { kind: 'event', id: 'expo', fields });
  await change({ isPhoneSpotEnabled: false, isVipSpotEnabled: false, phones: { networking: [] } });
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/spot/settings');
  const card = cardOf(page, 'Video call networking times');
  await expect(card).toContainText('These meetings are switched off');
  // Just this one field changes, and calls between participants stay off. The card is already open
  // and must follow without a reload, from one message to the other.
  await change({ isVipSpotEnabled: true });
  await expect(card).toContainText('participants can book neither networking tables nor');
  await expect(card).not.toContainText('switched off');
  // The event started with an empty list of networking times, so the slots that Anna is offered
  // below depend on this entry being saved.
  await card.getByRole('button', { name: 'Add' }).click();
  await card.getByRole('button', { name: 'Save' }).click();
  await expect(card.getByText('Saved', { exact: true })).toBeVisible();

  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor0');
  await page.getByRole('button', { name: 'Book Networking Table' }).first().click();
  await page.getByRole('dialog').getByRole('button', { name: 'Vera Halloran' }).click();
  await expect(page.getByRole('dialog').getByRole('radio').first()).toBeVisible();
  await expect(page.getByRole('dialog')).toContainText('Networking table: you meet by video call.');
});
