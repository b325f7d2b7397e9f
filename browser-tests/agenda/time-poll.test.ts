/*
 * Lets several people vote on three periods and watches the totals on Anna's page, which is never
 * reloaded. Sam votes in a second browser page on a phone, with answers filled in from the
 * calendar, while Ben votes directly through the backend. The order matters, as each vote adds to
 * the totals that the next check expects.
 */
import { as, entry, inHours } from '../../sample-backend/features/meetings/meetings.testing';
import { ballotApi } from '../../src/repositories/ballot/ballot.api';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { App, expect, phone, test } from '../fixtures';

/**
 * One text for each period: `canCome(1, 1, 2)` expects "1 of 4 can come" twice and then "2 of 4
 * can come".
 */
const canCome = (...counts: readonly number[]) => counts.map((count) => `${count} of 4 can come`);

test('votes on the time of a meeting are filled in from the calendar, and counted at once', async ({ app, backend, browser }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const periods = [inHours(20), inHours(30), inHours(40)];
  // This appointment takes the second period of Sam's calendar, which is why the second answer
  // filled in below is No.
  await (await as(backend, 'sam')).arrange({ name: 'Dentist', participant: [entry('sam')], periodCollection: { periods: [periods[1]!] } });
  const participant = ['anna', 'ben', 'sam', 'olga'].map((id) => entry(id));
  const eventId = await anna.arrange({ participant, periodCollection: { periods } });
  const totals = app.page.locator('.total');
  await app.signIn('anna');
  await app.open(`/#/agenda/event/${eventId}`);
  await expect(totals).toHaveText(canCome(1, 1, 1));

  const sam = new App(await browser.newPage(phone), backend);
  await sam.signIn('sam');
  // Nothing is filled in until the whole calendar is known.
  await backend.control('fail', { path: lectureApi.list.url, delay: 1500, times: 3 });
  await sam.open('/#/agenda/all');
  await sam.page.getByRole('button', { name: 'Lunch' }).first().click();
  await sam.page.getByRole('button', { name: 'Vote', exact: true }).click();
  await sam.page.getByRole('button', { name: 'Fill in from my calendar' }).click();
  const chosen = sam.page.getByRole('radio', { checked: true });
  // Reads the chosen radios in page order, which gives one answer for each period.
  const names = () => chosen.evaluateAll((radios) => radios.map((radio) => radio.getAttribute('aria-label')));
  await expect.poll(names).toEqual(['Yes', 'No', 'Yes']);

  // Neither the vote of somebody else nor a refusal changes what Sam has chosen.
  await ben.vote(`${eventId}`, 'NO', 'MAYBE', 'YES');
  await expect(sam.page.getByRole('row', { name: 'Ben Adeyami No Maybe Yes' })).toBeVisible();
  await backend.control('fail', { path: ballotApi.vote.url, reason: 'FORBIDDEN', times: 1 });
  const send = sam.page.getByRole('button', { name: 'Send' });
  await send.click();
  await expect(sam.page.getByRole('alert')).toBeVisible();
  expect(await names()).toEqual(['Yes', 'No', 'Yes']);

  // Ben's No, Maybe, Yes raises the third total alone, from 1 to 2, so a Maybe does not count.
  // Sam's refused vote must not show here.
  await expect(totals).toHaveText(canCome(1, 1, 2));
  await send.click();
  await expect(sam.page.getByRole('button', { name: 'Change my votes' })).toBeVisible();
  // Sam's Yes, No, Yes now adds to the first and third: 1, 1, 2 becomes 2, 1, 3.
  await expect(totals).toHaveText(canCome(2, 1, 3));
  await sam.page.goBack();
  await expect(sam.page).toHaveURL(/agenda\/all$/);
  expect(sam.errors).toEqual([]);
});
