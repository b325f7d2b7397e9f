/*
 * Tests the plan in which the staff of a booth open and close times for visitors. A place is a
 * button named after its time and slot, whose pressed state tells whether it is open, and a status
 * line tells whether the changes are saved. The tests work in this dialog and compare it with the
 * requests that the backend has recorded, with what it returns, or with what a visitor is offered.
 * Two of them install a controllable clock before opening the plan, so that waiting for further
 * attempts takes no real minutes.
 */
import { vendorBoothRosterApi } from '../../src/repositories/booth-roster/vendor-booth-roster.api';
import { violations } from '../accessibility';
import { expect, test } from '../fixtures';

const vendor = { orgId: 'expo', vendorId: 'exhibitor0' };

test('Vera opens times for video calls on two days and asks another question, and Anna finds them', async ({ app, backend, page }) => {
  // The title changes with the kind of meeting, so both are accepted.
  const plan = page.getByRole('dialog', { name: /^Plan (meetings|video calls)$/ });
  // Without exact, "1:00 PM, slot 1" would also match "11:00 PM, slot 1".
  const place = (name: string) => plan.getByRole('button', { name, exact: true });
  await app.signIn('vera');
  await app.open('/#/org/expo/booth-meetings/list/exhibitor0?eventType=EventType.BOOTH');
  await expect(place('12:00 PM, slot 2')).toHaveAttribute('aria-pressed', 'true');
  expect(await violations(page)).toEqual([]);

  await plan.getByRole('radio', { name: 'Video calls' }).click();
  await expect(plan).toHaveCount(1);
  // The same place is open for meetings but not for video calls: the two kinds are planned apart.
  await expect(place('12:00 PM, slot 2')).toHaveAttribute('aria-pressed', 'false');
  await place('1:00 PM, slot 1').click();
  // Another column appears, and the mouse still points to the same place.
  await place('1:00 PM, slot 2').click();
  await expect(place('1:00 PM, slot 3')).toBeVisible();
  // Presses wherever the pointer is, without looking for the button again. Had the new column
  // moved the places, this would hit another one and slot 2 would stay open.
  await page.mouse.down();
  await page.mouse.up();
  await expect(place('1:00 PM, slot 2')).toHaveAttribute('aria-pressed', 'false');
  await plan.getByRole('button', { name: 'Thu 18' }).click();
  // The arrow keys lead from place to place.
  await place('10:00 AM, slot 1').focus();
  // One step up is half an hour earlier: from 10:00 to 9:30.
  await page.keyboard.press('ArrowUp');
  await page.keyboard.press('Enter');
  await expect(place('9:30 AM, slot 1')).toHaveAttribute('aria-pressed', 'true');
  await plan.getByRole('textbox', { name: 'Question for visitors (English)' }).fill('Do you have a camera?');
  // What has not been sent yet is sent now.
  await page.keyboard.press('Escape');
  await expect(plan).toHaveCount(0);
  const sent = async () => (await backend.calls(vendorBoothRosterApi.update)).flatMap(({ body }) => Object.keys(body as object));
  // The changes may be spread over several requests, so their keys are put together. The names for
  // video calls appear, but not items, which holds the times for meetings.
  await expect.poll(async () => [...new Set(await sent())].sort()).toEqual(['orgId', 'phoneItems', 'phoneQuestion', 'vendorId']);

  await app.signIn('anna');
  await app.open('/#/org/expo/pair-finder/booth/exhibitor0/PHONE_BOOTH');
  const finder = page.getByRole('dialog', { name: /^Pick video call time/ });
  // Slot 2 was opened and closed again, and slot 1 remains, so this time is offered once.
  await expect(finder.getByRole('radio', { name: '1:00 – 1:20 PM' })).toHaveCount(1);
  await finder.getByRole('radio', { name: '9:30 – 9:50 AM' }).check();
  await finder.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText('Do you have a camera?')).toBeVisible();
});

test('The plan keeps what Vera changes while the connection is away, and saves it afterwards, beside what a colleague has planned', async ({
  app,
  backend,
  page,
}) => {
  const plan = page.getByRole('dialog', { name: 'Plan meetings' });
  const place = (name: string) => plan.getByRole('button', { name, exact: true });
  const status = plan.getByRole('status');
  await app.signIn('vera');
  // Comes before the app is opened, so that its timers run on this clock.
  await page.clock.install();
  await app.open('/#/org/expo/booth-meetings/list/exhibitor0?eventType=EventType.BOOTH');
  // The plan must have loaded completely before the connection goes away.
  await expect(status).toHaveText('All changes are saved');
  await expect(place('12:00 PM, slot 2')).toHaveAttribute('aria-pressed', 'true');

  await page.context().setOffline(true);
  await place('12:00 PM, slot 2').click();
  const question = plan.getByRole('textbox', { name: 'Question for visitors (English)' });
  await question.fill('How many parcels?');
  await expect(status).toHaveText('Saving…');
  // A minute passes at once, and the timers due in it fire.
  await page.clock.runFor(60_000);
  await expect(status).toContainText('Not saved yet');
  await expect(place('12:00 PM, slot 2')).toHaveAttribute('aria-pressed', 'false');
  await expect(question).toHaveValue('How many parcels?');

  const vera = await backend.as('vera');
  const held = await backend.post(vendorBoothRosterApi.read, { ...vendor, source: true }, vera);
  const items = held.success ? held.roster.items! : [];
  const later = items.at(-1)!;
  // The colleague's change: the last time is taken out. It does not go through the page, and so
  // works while that is offline.
  await backend.post(vendorBoothRosterApi.update, { ...vendor, items: items.slice(0, -1) }, vera);

  // The first answer after the outage is lost as well.
  await backend.control('fail', { path: vendorBoothRosterApi.update.url, isCarriedOut: true, status: 504, times: 3 });
  await page.context().setOffline(false);
  await expect(status).toHaveText('All changes are saved');
  const saved = await backend.post(vendorBoothRosterApi.read, { ...vendor, source: true }, vera);
  expect(saved).toMatchObject({ roster: { questionSource: { EN_US: 'How many parcels?' } } });
  const times = saved.success ? saved.roster.items! : [];
  // Saving must not bring back what the colleague removed: of 10 times read before, 9 are left,
  // and the last one is not among them.
  expect(times).toHaveLength(items.length - 1);
  expect(times).not.toContainEqual(later);
  await expect(place('12:00 PM, slot 2')).toHaveAttribute('aria-pressed', 'false');
});

test('The plan says itself that the service is away, and can still be changed', async ({ app, backend, page }) => {
  const plan = page.getByRole('dialog', { name: 'Plan meetings' });
  const place = (name: string) => plan.getByRole('button', { name, exact: true });
  await app.signIn('vera');
  await page.clock.install();
  await app.open('/#/org/expo/booth-meetings/list/exhibitor0?eventType=EventType.BOOTH');
  await expect(place('12:00 PM, slot 2')).toHaveAttribute('aria-pressed', 'true');

  // Reading and saving both fail, more often than this test can ask.
  for (const { url } of [vendorBoothRosterApi.read, vendorBoothRosterApi.update])
    await backend.control('fail', { path: url, status: 503, times: 1000 });
  await place('12:00 PM, slot 2').click();
  // Also while it is tried again.
  for (let attempts = 0; attempts < 2; attempts++) {
    // Listens before the clock moves, because the answer may arrive while it runs. Each round
    // therefore proves that another attempt was made within 15 seconds.
    const refusal = page.waitForResponse((it) => it.url().endsWith(vendorBoothRosterApi.read.url) && it.status() === 503);
    await page.clock.runFor(15_000);
    await refusal;
  }
  await expect(plan.getByRole('status')).toContainText('Not saved yet');
  // Opens the place again, which shows that the plan takes changes while the earlier one is still
  // unsaved.
  await place('12:00 PM, slot 2').click();
  await expect(place('12:00 PM, slot 2')).toHaveAttribute('aria-pressed', 'true');
  // The plan is the one dialog there is: no other message about the outage covers it.
  await expect(page.getByRole('dialog')).toHaveCount(1);
});
