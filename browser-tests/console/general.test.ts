/*
 * Checks the general settings of an event, where each card is saved on its own and some changes
 * reach further than their card. Failures and delays set in the backend make two saves overlap, so
 * that results that arrive late or for the wrong card are noticed. Results are looked for on other
 * pages as well: with a participant who reads German, after a reload, or in the sessions as the
 * backend lists them. The longest test moves an event by whole days and follows its sessions
 * through two overlapping moves.
 */
import { DAY } from '../../src/core/time/time-units';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { App, expect, saveAnyway, test } from '../fixtures';

test('an event gets a new name in two languages; each card tells how its own save ended', async ({ app, backend, browser, page }) => {
  const ben = new App(await browser.newPage(), backend); // reads German
  await ben.signIn('ben');
  await ben.open('/#/org/expo/program/list');
  await ben.page.getByText('Sample Expo').first().waitFor();

  await app.signIn('olga');
  await app.open('/#/org/expo/admin/general/settings');
  const cardOf = (title: string) => page.locator('mv-settings-card', { has: page.getByRole('heading', { name: title }) });
  const save = (title: string) => cardOf(title).getByRole('button', { name: 'Save' });
  const [name, people] = ['Name and description', 'Permissions'];
  const english = page.getByLabel('Event name (English)');
  await expect(english).toHaveValue('Sample Expo');
  // Nothing has been changed yet, so there is nothing to save. The button is disabled again after
  // the successful save further down.
  await expect(save(name)).toBeDisabled();
  await english.fill('Goods in Town');
  await page.getByLabel('Event name (German)').fill('Waren in der Stadt');

  // The first update fails after 1000 ms. The name must therefore be saved first: its request
  // takes the failure, and the permissions are saved while it is still on its way.
  await backend.control('fail', { path: organizationApi.update.url, reason: 'FORBIDDEN', delay: 1000 });
  await save(name).click();
  await cardOf(people).getByRole('button', { name: 'Remove Nadia Petrenko' }).click();
  await save(people).click();
  await saveAnyway(page);
  await expect(cardOf(people).getByText('Saved', { exact: true })).toBeVisible();
  // The alert belongs to the card whose save failed, although the other card finished with
  // "Saved". The next line checks that the text typed there is kept for another try.
  await expect(cardOf(name).getByRole('alert')).toBeVisible();
  await expect(english).toHaveValue('Goods in Town');

  await save(name).click();
  await expect(cardOf(name).getByText('Saved', { exact: true })).toBeVisible();
  await expect(save(name)).toBeDisabled();
  await expect(page.getByRole('banner').getByText('Goods in Town')).toBeVisible();
  // Ben's page was open all along and reads German, so it has to receive the new name in his
  // language without a reload.
  await expect(ben.page.getByText('Waren in der Stadt').first()).toBeVisible();

  // Olga gives up her own rights, on second thoughts.
  const leave = cardOf(people).getByRole('button', { name: 'Remove Olga Sternfeld' });
  await leave.click();
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click();
  // Cancelling leaves Olga in the list, and the card counts as unchanged. The second time she
  // confirms, saves, and is taken out of the console because her rights have ended.
  await expect(save(people)).toBeDisabled();
  await leave.click();
  await page.getByRole('button', { name: 'Remove me' }).click();
  await save(people).click();
  await expect(page).toHaveURL(/\/org\/expo\/home$/);
});

test('organisers choose languages and a time zone, and connect an account for video calls', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/general/language');
  await page.getByRole('button', { name: 'Move German up' }).click();
  await page.getByRole('button', { name: 'Add language' }).click();
  await page.getByRole('menuitem', { name: 'French' }).click();
  await page.getByLabel('Timezone').fill('tokyo');
  await page.getByRole('option', { name: 'Asia/Tokyo' }).click();
  // In June, 9:00 in Berlin is 7:00 UTC and so 16:00 in Tokyo. Between the two dates, `\W+`
  // accepts whatever dash or spaces the browser puts there.
  await expect(page.getByText('The dates of the event will read')).toHaveText(
    /will read 4:00 PM\.\s+The dates of the event will read 16\W+19 Jun 2026\.$/,
  );
  // Lisbon is one hour behind, so 9:00 becomes 8:00. The sentence about the dates was there for
  // Tokyo and has to go again.
  await page.getByLabel('Timezone').fill('lisbon');
  await page.getByRole('option', { name: 'Europe/Lisbon' }).click();
  const change = page.getByText('what now reads 9:00 AM will read 8:00 AM.');
  await expect(change).toBeVisible();
  await expect(page.getByText('The dates of the event')).toBeHidden();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(change).toBeHidden();
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
  await page.reload();
  // A list of patterns checks the number and the order of the entries: German was moved to the
  // front, and French was added at the end. Reading them after a reload shows that they were
  // stored.
  await expect(page.getByRole('listitem').filter({ has: page.getByRole('button', { name: /^Remove/ }) })).toHaveText([
    /German/,
    /English/,
    /French/,
  ]);
  await expect(page.getByLabel('Timezone')).toHaveValue('Europe/Lisbon');

  await app.open('/#/org/expo/admin/general/connections');
  await page.getByRole('button', { name: 'Connect account' }).click();
  // Listening for the new tab and clicking start together, because a tab that opens before anyone
  // listens would be missed. The same holds for its closing below.
  const [tab] = await Promise.all([page.waitForEvent('popup'), page.getByRole('menuitem', { name: 'Vimeo' }).click()]);
  await tab.getByLabel('Account').fill('films@sample.test');
  await tab.getByLabel('Mivora password of olga@sample.test').fill('sample-password');
  await Promise.all([tab.waitForEvent('close'), tab.getByRole('button', { name: 'Connect' }).click()]);
  await expect(page.getByRole('row', { name: /films@sample.test/ })).toContainText('Vimeo');
});

test('an event that moves to other days takes its sessions along, also those of a day that is put off without a new date yet', async ({
  app,
  backend,
  page,
}) => {
  // Reads the starts from the backend, not from the page. The list is sorted by id, since the
  // order of the reply may change when the sessions move, and the two lists are compared entry by
  // entry.
  const starts = async () => {
    const reply = await backend.post(lectureApi.list, { orgId: 'summit', cursor: null, limit: 100 }, await backend.as('olga'));
    return reply.success && reply.lectures.map(({ eventId, period }) => ({ eventId, start: period.start })).sort(byId);
  };
  const byId = (a: { eventId: string }, b: { eventId: string }) => a.eventId.localeCompare(b.eventId);
  const before = await starts();
  await app.signIn('olga');
  await app.open('/#/org/summit/admin/general/settings');
  const card = page.locator('mv-settings-card', { has: page.getByRole('heading', { name: 'Time and date' }) });
  const [add, remove] = [card.getByRole('button', { name: 'Add' }), card.getByRole('button', { name: /^Remove/ })];
  const save = card.getByRole('button', { name: 'Save' });
  const agree = () => page.getByRole('dialog', { name: 'Save this change?' }).getByRole('button', { name: 'Save' }).click();
  const moveSessions = () =>
    page.getByRole('dialog', { name: 'Take the sessions along?' }).getByRole('button', { name: 'Move the sessions' }).click();
  // Adds three days and then removes the first three, so days 1 to 3, for example, become days 4
  // to 6. Adding comes first so that the event has days throughout.
  const move = async () => {
    for (let day = 1; day <= 3; day++) await add.click();
    for (let day = 1; day <= 3; day++) await remove.first().click();
    await save.click();
    await agree();
    await moveSessions();
  };
  // An update of a session takes 3000 ms longer, which leaves time to start the second move while
  // the first is still at work. Together they have to shift each session by 3 + 3 = 6 days, with
  // none left halfway.
  await backend.control('fail', { path: lectureApi.update.url, delay: 3000 });
  await move();
  await move(); // while most sessions are still on their first days
  await expect(page.getByText(/Moved to the new days: (\d+) of \1/)).toBeVisible();
  // The text can still be that of the first move.
  await expect.poll(starts).toEqual(before && before.map(({ eventId, start }) => ({ eventId, start: start + 6 * DAY })));

  // This time a day goes without another in its place, so its sessions have nowhere to move, and a
  // notice has to keep them in sight.
  await remove.first().click();
  await save.click();
  await agree();
  const left = page.getByRole('status').filter({ hasText: 'Still on days that the event no longer has:' });
  await left.getByRole('link', { name: /^Sessions \(\d+\)$/ }).click();
  await expect(page.getByRole('heading', { name: 'Schedule' })).toBeVisible();
  await page.goBack();
  // The notice must still be there after a visit to the schedule, as the sessions remain without a
  // day.
  await expect(left).toContainText('Sessions (');
  // The new day gives the waiting sessions a place. The question whether to take them along comes
  // now, and `agree` is not needed because no day is removed.
  await add.click();
  await save.click();
  await moveSessions();
  await expect(page.getByText(/Moved to the new days: (\d+) of \1/)).toBeVisible();
  await expect(page.getByText('Sessions (')).toBeHidden();
});

test('the next page of the console opens at its start', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/general/settings');
  // Scrolls down first. From the top of the page, the next one would open at its start in any
  // case, and the check would prove nothing.
  await page.getByRole('button', { name: 'Remove Olga Sternfeld' }).scrollIntoViewIfNeeded();
  await page.getByRole('link', { name: 'Branding', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Event picture' })).toBeInViewport();
});
