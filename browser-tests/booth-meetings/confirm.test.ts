/*
 * Covers how the staff of a booth answer bookings from a chat and from the page of a meeting, and
 * how they reach meetings from the page of their company. The first test runs on a desktop and on
 * a phone. It puts three meetings at one and the same time through the backend, so that the first
 * answer succeeds and the second meets a conflict. The other tests work with the meetings that are
 * already there, and look at the list, the scroll position and the limits of what Vera may plan.
 */
import { eventBoothApi } from '../../src/repositories/event/event-booth.api';
import { finderApi } from '../../src/repositories/finder/finder.api';
import { violations } from '../accessibility';
import { answersShown, expect, pendingRequests, phone, test } from '../fixtures';

const vendor = { orgId: 'expo', vendorId: 'exhibitor0' };

for (const [device, options] of [
  ['a desktop', {}],
  ['a phone', phone],
] as const)
  test.describe(`on ${device}`, () => {
    test.use(options);

    test('Vera answers a booking from its chat, and another one from its page', async ({ app, backend, page }) => {
      const anna = await backend.as('anna');
      const free = await backend.post(finderApi.booth, { ...vendor, isLocal: true, onBehalfOf: null }, anna);
      // This one period is shared by the new booking, meeting3 and reservation0, which makes the
      // staff busy further down.
      const period = (free.success && free.available[0]) || { start: 0, end: 0 };
      const slot = { ...vendor, eventType: 'EventType.BOOTH', name: 'A ride to the harbour', note: '', onBehalfOf: null } as const;
      await backend.post(eventBoothApi.create, { ...slot, progressId: 'ride', periodCollection: { periods: [period] } }, anna);
      await backend.control('change', { kind: 'meeting', id: 'meeting3', fields: { period } });
      // Vera has accepted this meeting, so she counts as busy at that time. Luca becomes busy when
      // he is given the first ride.
      const atTable = { creator: 'vera', admins: ['vera'], rsvp: { vera: 'YES', ben: 'NONE' }, period };
      await backend.control('change', { kind: 'meeting', id: 'reservation0', fields: atTable });

      await app.signIn('vera');
      await app.open('/#/inbox/chat/VENDOR_USER-expo-exhibitor0-anna');
      const booked = page.getByRole('article').filter({ hasText: 'A ride to the harbour' });
      await expect(booked).toContainText('+ Please confirm!');
      await booked.getByRole('button', { name: 'Confirm or decline' }).click();
      const staff = page.getByRole('combobox', { name: 'Staff member' });
      await staff.click();
      await page.getByRole('option', { name: 'Luca Jankovic' }).click();
      // Has to be exact, as "Confirm or decline" contains the same word.
      await page.getByRole('button', { name: 'Confirm', exact: true }).click();
      await expect(booked).toContainText('Meeting confirmed');
      await expect(booked.getByRole('button', { name: 'Confirm or decline' })).toHaveCount(0);

      await app.open('/#/agenda/event/meeting3');
      const meeting = page.getByRole('article').filter({ hasText: 'A ride in the small van' });
      await expect(meeting.getByRole('button', { name: 'Confirm or decline' })).toBeVisible();
      expect(await violations(page)).toEqual([]);
      await meeting.getByRole('button', { name: 'Confirm or decline' }).click();
      await staff.click();
      for (const name of ['Luca Jankovic', 'Vera Halloran'])
        await expect(page.getByRole('option', { name: `${name} (has something else then)` })).toBeVisible();
      // Matches a part of the name, and so proves that nobody besides these two is marked as busy.
      await expect(page.getByRole('option', { name: 'has something else then' })).toHaveCount(2);
      // Somebody who is busy can still be chosen; the refusal comes after Confirm. The meeting
      // stays open for an answer, so that declining it works afterwards.
      await page.getByRole('option', { name: 'Luca Jankovic' }).click();
      await page.getByRole('button', { name: 'Confirm', exact: true }).click();
      await expect(page.getByRole('alert')).toHaveText('Luca Jankovic has something else then.');
      await page.getByRole('button', { name: 'Decline', exact: true }).click();
      await page.getByRole('button', { name: 'Yes, decline meeting' }).click();
      await expect(meeting).toContainText('Meeting cancelled');
      await expect(meeting).not.toContainText('partner company');
    });
  });

test('The page of a company shows a few of its upcoming meetings, and all of them on demand', async ({ app, page }) => {
  await app.signIn('vera');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor0');
  const card = page.locator('kiv-vendor-visitor-lib-partner-meetings');
  await card.getByRole('radio', { name: 'Upcoming' }).click();
  await expect(card.getByRole('listitem')).toHaveCount(3);
  const all = card.getByRole('button', { name: /^Show all/ });
  // The label announces how many there are, and the full list has to keep that promise: "Show all
  // 12" would require 12 entries.
  const count = Number(/\d+/.exec((await all.textContent())!));
  // More than the three shown at first, or the button would have nothing to add. A label without a
  // number gives 0 and fails here too.
  expect(count).toBeGreaterThan(3);
  await all.click();
  await expect(card.getByRole('listitem')).toHaveCount(count);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('Vera comes back from a meeting to where she was on the page of her company, and plans only for that', async ({ app, page }) => {
    // Has to watch the page before it loads, to know of the requests that are awaited below.
    const pending = pendingRequests(page);
    await app.signIn('vera');
    await app.open('/#/org/expo/vendor/exhibitor/exhibitor0');
    const meeting = page.getByRole('button', { name: 'A ride in the small van' });
    await meeting.waitFor();
    await answersShown(page, pending); // also what is above
    await meeting.scrollIntoViewIfNeeded();
    // Rounded, so that fractions of a pixel do not matter. While the button is missing after the
    // way back, the result is NaN, which differs from the earlier position and keeps the poll
    // going.
    const top = async () => Math.round((await meeting.boundingBox())?.y ?? NaN);
    const before = await top();
    // A tap needs a context with touch, which the phone options provide.
    await meeting.tap();
    await expect(page.getByRole('heading', { name: 'A ride in the small van', level: 1 })).toBeVisible();
    await page.goBack();
    await expect.poll(top).toBe(before);

    // Another company than the one above: here Vera gets an explanation instead of the plan, and
    // no settings.
    await app.open('/#/org/expo/booth-meetings/list/exhibitor1');
    await expect(page.getByRole('heading', { name: 'You cannot plan these meetings' })).toBeVisible();
    await expect(page.getByRole('button', { name: 'Settings' })).toHaveCount(0);
  });
});
