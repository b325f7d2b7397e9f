/*
 * Pins down which times and places can be booked, first on bare worlds and then through calls to
 * the backend. The early tests put one plan into a small world and ask `isFree` or `timesFor`
 * directly. The later ones sign people in with `as` and send requests in their name. Most of them
 * turn on one slot, `eleven`, which is free until a test plans something there. Within a test the
 * order matters, since bookings and changes made through `control` stay in place for the
 * expectations that follow.
 */
import { vendorBoothRosterApi } from '../../../src/repositories/booth-roster/vendor-booth-roster.api';
import { eventBoothApi } from '../../../src/repositories/event/event-booth.api';
import { eventApi } from '../../../src/repositories/event/event.api';
import { finderApi } from '../../../src/repositories/finder/finder.api';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { spotApi } from '../../../src/repositories/spot/spot.api';
import type { Call } from '../../../src/core/requests/call';
import type { PeriodJson } from '../../../src/core/time/period.api';
import { HOUR, MINUTE } from '../../../src/core/time/time-units';
import { clock, expect, type SampleBackend, test } from '../../fixtures';
import { createWorld, type World } from '../../world';
import type { Meeting } from '../meetings/meetings.data';
import { as as personIn } from '../meetings/meetings.testing';
import type { Session } from '../programme/sessions.data';
import type { Seat } from '../seats/seats';
import { isFree, timesFor } from './free-slots';

const orgId = 'expo';
/** Tomorrow from 11:00 to 11:30 in Bremen, when neither Anna nor Ben has planned anything. */
const eleven = { start: Date.parse('2026-06-18T11:00+02:00'), end: Date.parse('2026-06-18T11:30+02:00') };
/**
 * The request that `find` sends unless a test overrides some of its fields.
 */
const withBen = { profileId: 'benPrf', orgId, eventType: 'EventType.SPOT', duration: 30, dedicated: false, vipVendorId: null } as const;

/**
 * Signs somebody in once and reuses the headers, so several people can act side by side in one
 * test.
 */
async function as(backend: SampleBackend, name: string) {
  const headers = await backend.as(name);
  // `NoInfer` takes the types from the call alone, so a request that does not fit is a type error
  // instead of widening `Req`.
  const post = <Req extends object, Rep extends object, R extends string>(call: Call<Req, Rep, string, R>, request: NoInfer<Req>) =>
    backend.post(call, request, headers);
  return {
    post,
    /** The free slots, or why there are none. */
    find: async (request: Partial<Parameters<NonNullable<typeof finderApi.pair.types>>[0]> = {}) => {
      // A refusal becomes an exception with its reason as the message, which is what
      // `rejects.toThrow` looks for below.
      const reply = await post(finderApi.pair, { ...withBen, ...request });
      if (!reply.success) throw new Error(reply.reason);
      return reply;
    },
    // Without a `spotId` the backend picks the spot. Returns the reply even if it is a refusal, so
    // tests can compare the reason.
    book: (profileId: string, spotId: string | null = null, period = eleven) =>
      post(eventApi.createSpot, {
        ...{ progressId: `${name}-${profileId}-${spotId}`, orgId, profileId, eventType: 'EventType.SPOT', period, spotId },
        ...{ vipVendorId: null, message: '' },
      }),
  };
}

/**
 * Returns a function, so that a table can list plans before the world they go into exists. The
 * given fields come last and win, even when undefined: that is how the vote on several times loses
 * its `period`. The id is 'x' in each of these helpers, which lets one test exempt any of the
 * plans.
 */
const meeting = (fields: Partial<Meeting>) => (world: World) =>
  world.meeting.set('x', {
    ...{
      id: 'x',
      eventId: 'x',
      orgId: '',
      mtime: 0,
      eventType: 'GENERIC',
      creator: 'ben',
      admins: ['ben'],
      nameSource: {},
      period: eleven,
    },
    ...{ rsvp: { ben: 'YES', sam: 'YES' }, ...fields },
  });
/**
 * Borrows what it is not given from an existing session and moves it to the slot.
 */
const session = (fields: Partial<Session>) => (world: World) =>
  world.session.set('x', { ...world.session.get('session5')!, id: 'x', eventId: 'x', period: eleven, ...fields });
/**
 * Adds the session first, because the seat refers to it by its event id.
 */
const seat = (state: Seat['state']) => (world: World) => {
  session({})(world);
  world.seat.set('x-benPrf', { id: 'x-benPrf', orgId, eventId: 'x', profileId: 'benPrf', state, isLocal: true, mtime: 0, checkInCount: 0 });
};
/**
 * Has no clock times, so when it begins depends on the time zone it is read in.
 */
const wholeDay: PeriodJson = { startDay: [2026, 'JUN', 18], endDay: [2026, 'JUN', 18] };
/**
 * An hour that ends at the given time: 10:00 to 11:00 for the start of the slot.
 */
const until = (end: number) => meeting({ period: { start: end - HOUR, end } });

// Each row holds a plan and whether the slot survives it. The two that end around 11:00 mark the
// border: a meeting until 11:00 only touches the slot, one from 10:01 to 11:01 overlaps it by a
// minute.
for (const [what, isLeft, plan] of [
  ['an unanswered invitation', false, meeting({ rsvp: { ben: 'NONE', sam: 'YES' } })],
  ['a meeting of others', true, meeting({ rsvp: { olga: 'YES', sam: 'YES' } })],
  ['a meeting that he declined', true, meeting({ rsvp: { ben: 'NO', sam: 'YES', olga: 'YES' } })],
  ['a meeting that the only other one declined', true, meeting({ rsvp: { ben: 'YES', sam: 'NO' } })],
  ['a cancelled meeting', true, meeting({ eventState: 'CANCELED' })],
  ['a vote on several times', true, meeting({ period: undefined, periodCollection: { periods: [eleven, wholeDay] } })],
  ['a whole day', false, meeting({ period: wholeDay })],
  ['a meeting until then', true, until(eleven.start)],
  ['a meeting until a minute later', false, until(eleven.start + MINUTE)],
  ['a talk that he gives', false, session({ speakers: ['benPrf'] })],
  ['a talk that leaves him time for meetings', true, session({ speakers: ['benPrf'], isMeetBlocker: false })],
  ['a cancelled talk', true, session({ speakers: ['benPrf'], eventState: 'CANCELED' })],
  ['a seat', false, seat('ENROLLED')],
  ['a place on a waiting list', true, seat('WAITLIST')],
] as const) {
  test(`${what} ${isLeft ? 'leaves' : 'takes'} the slot`, () => {
    const world = createWorld('small');
    // Shows that the slot was free before, so that a false afterwards can only come from the plan.
    expect(isFree(world, ['annaPrf', 'benPrf'], eleven)).toBe(true);
    plan(world);
    expect(isFree(world, ['annaPrf', 'benPrf'], eleven)).toBe(isLeft);
    // Leaving out the event itself has to free the slot in each row, or a meeting would stand in
    // its own way when it is checked again.
    expect(isFree(world, ['annaPrf', 'benPrf'], eleven, 'x')).toBe(true);
  });
}

// In Berlin the day in October lasts 25 hours, which makes 50 half hours, and the one in March 23
// hours, which makes 46. New York has changed its clocks two weeks before that day in March, so
// there it has the usual 48.
for (const [zone, date, count, first, last] of [
  ['Europe/Berlin', [2026, 'OCT', 25], 50, '2026-10-25T00:00+02:00', '2026-10-25T23:30+01:00'],
  ['Europe/Berlin', [2027, 'MAR', 28], 46, '2027-03-28T00:00+01:00', '2027-03-28T23:30+02:00'],
  ['America/New_York', [2027, 'MAR', 28], 48, '2027-03-28T00:00-04:00', '2027-03-28T23:30-04:00'],
] as const) {
  test(`a whole day of networking in ${zone} has ${count} slots, depending on the clocks`, () => {
    const world = createWorld('small');
    const day = { startDay: date, endDay: date };
    // Replaces all networking times with this one day, so that the count depends on nothing else.
    world.event.set(orgId, { ...world.event.get(orgId)!, timezone: zone, networking: [day] });
    const slots = timesFor(world, { orgId, eventType: 'EventType.SPOT', profileIds: ['annaPrf', 'benPrf'] }, 30);
    expect(slots.map(({ start }) => start.getTime())).toHaveLength(count);
    // The first and the last start show that the slots fill the local day from midnight to
    // midnight, with the offset changing in between where the clocks do.
    expect([slots[0], slots.at(-1)].map((it) => it?.start.getTime())).toEqual([first, last].map((it) => Date.parse(it)));
  });
}

test('a whole day is that of the person, wherever the event is', () => {
  const world = createWorld('small');
  // New York is six hours behind Bremen in June. Ben's 18 June therefore lasts from 06:00 on that
  // day to 06:00 on the next in Bremen.
  world.account.set('ben', { ...world.account.get('ben')!, timezone: 'America/New_York' });
  meeting({ period: wholeDay })(world);
  const at = (time: string) => ({ start: Date.parse(time), end: Date.parse(time) + HOUR / 2 });
  const free = ['2026-06-18T05:30+02:00', '2026-06-18T06:00+02:00', '2026-06-19T05:30+02:00', '2026-06-19T06:00+02:00'];
  // The half hours that end or begin exactly at those borders are free, and the two just inside
  // are not.
  expect(free.map((it) => isFree(world, ['benPrf'], at(it)))).toEqual([true, false, false, true]);
});

test('the finder offers what both have time for, and says what is in the way of the user', async ({ backend }) => {
  const anna = await as(backend, 'anna');
  // What remains in `found` is compared further down, without the long list of times.
  const { available, blocking, ...found } = await anna.find();
  expect(available).toContainEqual(eleven);
  expect(available.every(({ start }) => start > clock.now())).toBe(true);
  // Her seat in a workshop from 13:00 to 14:00, but not Ben's from 15:30 on.
  expect(blocking).toContain('session7');
  expect(blocking).not.toContain('session10');
  const starts = available.map(({ start }) => start);
  expect(starts).not.toContain(Date.parse('2026-06-18T13:30+02:00'));
  // Ben's workshop takes the time away, though the answer does not tell Anna why.
  expect(starts).not.toContain(Date.parse('2026-06-18T15:30+02:00'));
  // No length was held by an owner here, so the choice of 15 and 30 is the event's.
  expect(found).toMatchObject({ duration: 30, durations: [15, 30], emptyReason: 'NONE', timezone: { org: 'Europe/Berlin' } });

  // Ben comes on a day that Anna does not.
  await backend.control('change', { kind: 'person', id: 'expo-benPrf', fields: { visitDays: [[2026, 'JUN', 18]] } });
  // The event still has times ahead, but none on a day that both have chosen. That is what tells
  // VISIT from an ordinary lack of free slots.
  await backend.control('change', { kind: 'person', id: 'expo-annaPrf', fields: { visitDays: [[2026, 'JUN', 17]] } });
  expect(await anna.find()).toMatchObject({ available: [], emptyReason: 'VISIT' });
  // A remote day counts for video calls only. It gives Anna 18 June in common with Ben, while at a
  // spot they would still miss each other.
  await backend.control('change', { kind: 'person', id: 'expo-annaPrf', fields: { remoteDays: [[2026, 'JUN', 18]] } });
  expect((await anna.find({ eventType: 'EventType.PHONE_SPOT' })).available).toContainEqual(eleven);
  // Both were there yesterday.
  await backend.control('change', { kind: 'person', id: 'expo-benPrf', fields: { visitDays: [[2026, 'JUN', 16]] } });
  // The 16th is the only day they share, and it is over; Anna's 17th does not help, as Ben has not
  // chosen it.
  await backend.control('change', { kind: 'person', id: 'expo-annaPrf', fields: { visitDays: [16, 17].map((day) => [2026, 'JUN', day]) } });
  expect(await anna.find()).toMatchObject({ available: [], emptyReason: 'VISIT' });
  // Days on which the event no longer takes place say nothing about the others.
  const from = (day: number) => ({ startDay: [2026, 'JUN', day], endDay: [2026, 'JUL', 18] });
  // One lost day is enough to set aside all that a person chose. With the event starting on the
  // 17th, Anna still has a valid day but lost the 16th, so she counts as present on the 18th too.
  for (const occurs of [[from(17)], [from(18)], []]) {
    await backend.control('change', { kind: 'event', id: orgId, fields: { occurs } });
    expect((await anna.find()).available).toContainEqual(eleven);
  }
});

test('one slot is never given to two meetings, even if both ask at once', async ({ backend }) => {
  const [anna, sam, olga] = await Promise.all(['anna', 'sam', 'olga'].map((name) => as(backend, name)));
  // The three requests are sent without waiting for each other, so each could find the slot free
  // if checking and saving were not done in one turn.
  const answers = await Promise.all([anna!.book('benPrf'), sam!.book('benPrf'), olga!.book('benPrf')]);
  // Who wins is left open. Sorting compares as text, which puts 'CONFLICT' before true.
  expect(answers.map((it) => it.success || it.reason).sort()).toEqual(['CONFLICT', 'CONFLICT', true]);
  expect((await anna!.find()).available).not.toContainEqual(eleven);
});

test('a spot holds as many meetings as it has places', async ({ backend }) => {
  const [anna, sam] = [await as(backend, 'anna'), await as(backend, 'sam')];
  // Gives the spots in the order of recommendation, or the reason of a refusal.
  const find = async (profileId: string) => {
    const reply = await anna.post(spotApi.find, { orgId, between: eleven, profileIds: ['annaPrf', profileId] });
    return reply.success ? reply.spotIds : reply.reason;
  };
  // The bay that is kept for Anna is recommended first, the one for speakers only to them.
  expect((await find('benPrf')).slice(0, 2)).toEqual(['spot8', 'spot0']);
  expect(await find('benPrf')).not.toContain('spot9');
  expect(await sam.book('benPrf', 'spot0')).toMatchObject({ success: true });
  // One meeting fills the spot, also for a pair that has nothing to do with it.
  expect(await find('olgaPrf')).not.toContain('spot0');
  expect(await anna.book('olgaPrf', 'spot0')).toMatchObject({ reason: 'CONFLICT' });
  // Organisers may put a second table there, unless one meeting is all that they allow.
  await backend.control('change', { kind: 'spot', id: 'spot0', fields: { capacity: 2, limit: 1 } });
  // The capacity alone would leave room for a second meeting, but the limit of 1 still holds.
  expect(await anna.book('olgaPrf', 'spot0')).toMatchObject({ reason: 'CONFLICT' });
  await backend.control('change', { kind: 'spot', id: 'spot0', fields: { limit: 2 } });
  expect(await anna.book('olgaPrf', 'spot0')).toMatchObject({ success: true });
  // Anna is neither of the two people she asks about.
  expect(await anna.post(spotApi.find, { orgId, between: eleven, profileIds: ['benPrf', 'samPrf'] })).toMatchObject({
    reason: 'FORBIDDEN',
  });
});

test('meetings can be limited to the spots that are kept for one of both, or to a networking table', async ({ backend }) => {
  const anna = await as(backend, 'anna');
  expect(await anna.find({ dedicated: true })).toMatchObject({ dedicated: ['spot8'], durations: [15, 30] });
  // Thirty minutes is not among the lengths of the spots held here, so the answer falls back to
  // the first one they list.
  expect(await anna.find({ profileId: 'person1Prf', dedicated: true, duration: 30 })).toMatchObject({ durations: [15, 45], duration: 15 });
  const atTable = { profileId: 'veraPrf', eventType: 'EventType.VIP_SPOT', vipVendorId: 'exhibitor0' } as const;
  const { dedicated, duration, available } = await anna.find(atTable);
  // The exhibitor has a single table, and its length of 20 minutes replaces those of the event.
  expect([dedicated.length, duration]).toEqual([1, 20]);
  const booking = {
    progressId: 'a',
    orgId,
    profileId: 'veraPrf',
    eventType: 'EventType.VIP_SPOT',
    vipVendorId: 'exhibitor0',
    message: '',
  } as const;
  // No spot is named, yet the meeting lands at the exhibitor's own table.
  expect(await anna.post(eventApi.createSpot, { ...booking, period: available[0]!, spotId: null })).toMatchObject({
    event: { orgSpotId: dedicated[0] },
  });
  // Ownership that ran out at this moment. The spot itself remains, but is no longer kept for
  // Anna.
  const past = { orgId, time: { start: 0, end: clock.now() }, vendors: [], profiles: ['annaPrf'], isVip: false, durations: [15] };
  await backend.control('change', { kind: 'spot', id: 'spot8', fields: { owners: [past] } });
  // With no spot held, the search goes on without that limit instead of failing.
  expect(await anna.find({ dedicated: true })).toMatchObject({ dedicated: [] });
  // Ben is not on the exhibitor's staff, so nobody at the table would represent it.
  await expect(anna.find({ ...atTable, profileId: 'benPrf' })).rejects.toThrow('BAD_REQUEST');
  // The short form is for stored records; a request has to say 'EventType.SPOT'.
  await expect(anna.find({ eventType: 'SPOT' as never })).rejects.toThrow('BAD_REQUEST');
});

test('an exhibitor can keep its networking table for some categories of participants', async ({ backend }) => {
  const anna = await as(backend, 'anna');
  const find = () => anna.find({ profileId: 'veraPrf', eventType: 'EventType.VIP_SPOT', vipVendorId: 'exhibitor0' });
  const change = (kind: 'exhibitor' | 'person', id: string, fields: object) => backend.control('change', { kind, id, fields });
  await change('exhibitor', 'exhibitor0', { vipCategories: ['town', 'research'] });
  // Her main category is not among those invited, which is refused as FORBIDDEN and not as a
  // malformed request.
  await change('person', 'expo-annaPrf', { category: 'supplier' });
  await expect(find()).rejects.toThrow('FORBIDDEN');
  // Further categories count as well as the main one, so 'research' lets her in although
  // 'supplier' stays.
  await change('person', 'expo-annaPrf', { categories: ['supplier', 'research'] });
  // Passes by not throwing, as `find` turns each refusal into an exception.
  await find();
});

test('an exhibitor takes as many visitors at a time as its roster says', async ({ backend }) => {
  const [anna, ben, sam, vera] = await Promise.all(['anna', 'ben', 'sam', 'vera'].map((name) => as(backend, name)));
  const vendor = { orgId, vendorId: 'exhibitor0' };
  const find = async (user = anna!, onBehalfOf: string | null = null) => {
    const reply = await user.post(finderApi.booth, { ...vendor, isLocal: true, onBehalfOf });
    return reply.success ? reply.available.map(({ start }) => start) : reply.reason;
  };
  // A booking at a booth must match a slot of the roster in both start and end, hence 20 minutes
  // and not the half hour of `eleven`.
  const period = { start: eleven.start, end: eleven.start + 20 * MINUTE };
  const book = (user = anna!, progressId = '1') =>
    user.post(eventBoothApi.create, {
      ...{ ...vendor, progressId, eventType: 'EventType.BOOTH', name: 'Vans', note: '', onBehalfOf: null },
      periodCollection: { periods: [period] },
    });
  expect(await find()).toContain(eleven.start);
  const answers = await Promise.all([book(anna, 'a'), book(ben, 'b'), book(sam, 'c')]);
  // The roster has two places at 11:00, so one of three simultaneous requests is refused.
  expect(answers.map((it) => it.success || it.reason).sort()).toEqual(['CONFLICT', true, true]);
  // Vera may look on behalf of a visitor because she administers the exhibitor. The full slot is
  // gone for Olga too, who has no booking there.
  expect(await find(vera, 'olgaPrf')).not.toContain(eleven.start);
  expect(await find(anna, 'olgaPrf')).toBe('FORBIDDEN');

  // A third place, with two of them taken already, leaves exactly one.
  const items = [{ time: eleven.start, numSlots: 3 }];
  expect(await anna!.post(vendorBoothRosterApi.update, { ...vendor, items })).toMatchObject({ reason: 'FORBIDDEN' });
  await vera!.post(vendorBoothRosterApi.update, { ...vendor, items, question: { EN_US: 'Why?', DE_DE: 'Warum?' } });
  // The new items replace the whole plan, so no other time is left.
  expect(await find(vera, 'olgaPrf')).toEqual([eleven.start]);
  // Visitors read the question in their language, and not the plan.
  const read = (user = anna!) => user.post(vendorBoothRosterApi.read, { ...vendor, source: true });
  expect(await read(ben)).toMatchObject({ roster: { question: 'Warum?', isAnswerRequired: true } });
  // Anna asked for the editable form, but gets the one for visitors, without the plan.
  expect(await read()).not.toHaveProperty('roster.items');
  expect(await read(vera)).toMatchObject({ roster: { items, questionSource: { DE_DE: 'Warum?' } } });
  // An empty question counts as none, and visitors read the event's instead.
  await vera!.post(vendorBoothRosterApi.update, { ...vendor, question: {} });
  expect(await read(ben)).toMatchObject({ roster: { question: 'Worüber möchten Sie sprechen?' } });
});

test('an exhibitor takes meetings only if the organisers admit its category, and the ticket of whoever asks', async ({ backend }) => {
  const anna = await as(backend, 'anna');
  const find = async (isLocal: boolean) => {
    // A refusal and an empty list both come out as false.
    const reply = await anna.post(finderApi.booth, { orgId, vendorId: 'exhibitor0', isLocal, onBehalfOf: null });
    return reply.success && reply.available.length > 0;
  };
  expect([await find(true), await find(false)]).toEqual([true, true]);
  // Read from a fresh world so that the change can carry along the remaining settings of both
  // kinds.
  const { eventBoothConfig, eventPhoneBoothConfig } = createWorld('small').event.get(orgId)!;
  // Booth meetings are closed through the categories, video calls limited through the ticket; each
  // result below can thus be traced to one rule.
  const fields = {
    eventBoothConfig: { ...eventBoothConfig, sponsorsWhitelist: ['none'], exhibitorsWhitelist: ['none'] },
    eventPhoneBoothConfig: { ...eventPhoneBoothConfig, ticketsWhitelist: ['visitor'] },
  };
  await backend.control('change', { kind: 'event', id: orgId, fields });
  expect([await find(true), await find(false)]).toEqual([false, true]);
  await backend.control('change', { kind: 'person', id: 'expo-annaPrf', fields: { tickets: ['business'] } });
  // Only her ticket changed since the last expectation, so the list of admitted tickets is what
  // shuts her out.
  expect(await find(false)).toBe(false);
});

test('spots are changed by organisers, who also see who holds them', async ({ backend }) => {
  const [anna, olga] = [await as(backend, 'anna'), await as(backend, 'olga')];
  const spot = { orgId, name: { EN_US: 'Pier', DE_DE: 'Anleger' }, priority: 0, capacity: null, limit: null, owners: [] };
  // The same request goes through for Olga below, so it is the role that is refused and not the
  // content.
  expect(await anna.post(spotApi.create, spot)).toMatchObject({ reason: 'FORBIDDEN' });
  const created = await olga.post(spotApi.create, spot);
  const spotId = created.success ? created.spot.spotId : '';
  expect(await anna.post(spotApi.read, { orgId, spotIdList: [spotId, 'spot8'], source: false })).toMatchObject({
    spotById: { [spotId]: { model: { name: 'Pier' } }, spot8: { model: expect.not.objectContaining({ owners: expect.anything() }) } },
  });
  // The refusal stands in the entry of the spot, while the call as a whole gives an answer.
  expect(await anna.post(spotApi.read, { orgId, spotIdList: ['spot8'], source: true })).toMatchObject({
    spotById: { spot8: { reason: 'FORBIDDEN' } },
  });
  expect(await anna.post(spotApi.owned, { orgId, vendorId: null, profileId: 'annaPrf' })).toMatchObject({ models: [{ spotId: 'spot8' }] });
  expect(await anna.post(spotApi.owned, { orgId, vendorId: null, profileId: 'samPrf' })).toMatchObject({ reason: 'FORBIDDEN' });
  const booked = await anna.book('benPrf', spotId);
  const events = { orgId, eventTypeList: ['EventType.SPOT'] } as const;
  expect(await anna.post(spotApi.events, events)).toMatchObject({ reason: 'FORBIDDEN' });
  // Even an organiser is refused when the type has the wrong form.
  expect(await olga.post(spotApi.events, { orgId, eventTypeList: ['SPOT' as never] })).toMatchObject({ reason: 'BAD_REQUEST' });
  const scheduled = await olga.post(spotApi.events, events);
  expect(scheduled.success && scheduled.scheduled).toContainEqual(
    expect.objectContaining({ spotId, time: eleven, profiles: ['annaPrf', 'benPrf'], eventState: 'SCHEDULED_ONE' }),
  );
  // The spot is removed while Anna and Ben have a meeting there. The meeting remains, and Ben is
  // told that its place is gone.
  await olga.post(spotApi.remove, { orgId, spotId });
  const ben = await personIn(backend, 'ben');
  expect(await ben.latest('PAIR-anna-ben', 1)).toEqual(['olga PAIR_EVENT_LOCATION_UNAVAIL']);
  // The mail names the removed spot in German, the language that Ben reads.
  expect(await backend.newestMail()).toMatchObject({ to: 'ben@sample.test', text: expect.stringContaining('Anleger') });
  await anna.post(eventApi.location, { eventId: booked.success ? booked.eventId : '', place: 'Café Ballast', address: '' });
  // The meeting is still listed at its old time, now with no spot, since it moved to a place
  // outside the list.
  const moved = await olga.post(spotApi.events, events);
  expect(moved.success && moved.scheduled).toContainEqual(
    expect.objectContaining({ spotId: null, time: eleven, profiles: ['annaPrf', 'benPrf'] }),
  );
  expect(await olga.post(spotApi.update, { orgId, spotId, priority: 1 })).toMatchObject({ reason: 'NOT_FOUND' });
});

test('whoever leaves an event still reads where their meetings there are', async ({ backend }) => {
  const anna = await as(backend, 'anna');
  await anna.book('benPrf', 'spot2');
  expect(await anna.post(orgProfileApi.leave, { orgId })).toMatchObject({ success: true });
  // Only the spot of her own meeting stays readable. The other one shows that leaving did take her
  // access away.
  expect(await anna.post(spotApi.read, { orgId, spotIdList: ['spot2', 'spot3'], source: false })).toMatchObject({
    spotById: { spot2: { model: { spotId: 'spot2' } }, spot3: { reason: 'FORBIDDEN' } },
  });
});

test('when it is over, organisers see which meetings were never agreed on', async ({ backend }) => {
  const [anna, ben, sam, olga] = await Promise.all(['anna', 'ben', 'sam', 'olga'].map((name) => as(backend, name)));
  // The half hour right after `eleven`, so that Ben can have both meetings.
  const later = { start: eleven.end, end: eleven.end + 30 * MINUTE };
  const agreed = await anna!.book('benPrf');
  await ben!.post(eventApi.rsvp, { eventId: agreed.success ? agreed.eventId : '', reply: 'YES' });
  expect(await sam!.book('benPrf', null, later)).toMatchObject({ success: true });
  // Moves the clock to the end of the second meeting, when both are over.
  clock.set(later.end);
  const listed = await olga!.post(spotApi.events, { orgId, eventTypeList: ['EventType.SPOT'] });
  const states = listed.success ? listed.scheduled.flatMap((it) => (it.profiles.includes('benPrf') ? it.eventState : [])) : [];
  // Ben accepted the first, which is now past. The second was never answered and keeps the state
  // of an open invitation.
  expect(states).toEqual(['PAST', 'SCHEDULED_ONE']);
});

test('whoever declined a meeting gets its slot back only while it is free', async ({ backend }) => {
  const [anna, ben, sam] = await Promise.all(['anna', 'ben', 'sam'].map((name) => as(backend, name)));
  const first = await anna!.book('benPrf');
  const eventId = first.success ? first.eventId : '';
  // Declining frees the slot at once, which the next booking relies on.
  await ben!.post(eventApi.rsvp, { eventId, reply: 'NO' });
  expect(await sam!.book('benPrf')).toMatchObject({ success: true });
  const listed = await (await as(backend, 'olga')).post(spotApi.events, { orgId, eventTypeList: ['EventType.SPOT'] });
  const states = listed.success ? listed.scheduled.flatMap((it) => (it.profiles.includes('benPrf') ? it.eventState : [])) : [];
  // Both meetings remain listed: the one that Ben declined as cancelled, Sam's as scheduled.
  expect(states.sort()).toEqual(['CANCELED', 'SCHEDULED_ONE']);
  // Accepting after all is checked like a new booking, and Sam's meeting now has the slot.
  expect(await ben!.post(eventApi.rsvp, { eventId, reply: 'YES' })).toMatchObject({ reason: 'CONFLICT' });
});
