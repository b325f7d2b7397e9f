/*
 * Plays through bookings at an exhibitor from both sides: Ben books as a visitor, and Vera answers
 * for the exhibitor. A shared helper signs people in and offers two shortcuts, one to book and one
 * to answer, whose defaults are these two. The tests then compare what each side reads, hears in
 * the chat or gets by mail, and whether a time is free afterwards. Times are given in minutes from
 * the start of the test clock, so that overlaps can be worked out by hand.
 */
import { HOUR, MINUTE } from '../../../src/core/time/time-units';
import { type BoothChange, type BoothQueryFilter, eventBoothApi } from '../../../src/repositories/event/event-booth.api';
import { eventApi } from '../../../src/repositories/event/event.api';
import { finderApi } from '../../../src/repositories/finder/finder.api';
import { vendorBoothRosterApi } from '../../../src/repositories/booth-roster/vendor-booth-roster.api';
import { testStart } from '../../../src/core/time/test-start.testing';
import { expect, type SampleBackend, test } from '../../fixtures';
import { as } from './meetings.testing';

const vendor = { orgId: 'expo', vendorId: 'exhibitor0' };
const sams = 'meeting3';
const chatOfBen = 'VENDOR_USER-expo-exhibitor0-ben';
/**
 * Twenty minutes, from minute 50 to minute 70 after the start. The other times in these tests are
 * counted from here.
 */
const noon = { start: testStart + 50 * MINUTE, end: testStart + 70 * MINUTE };

async function people(backend: SampleBackend) {
  const [anna, ben, vera] = await Promise.all(['anna', 'ben', 'vera'].map((name) => as(backend, name)));
  // Further times can follow at the end, which turns the booking into a choice between several.
  const book = async (period = noon, user = ben!, onBehalfOf: string | null = null, ...others: readonly (typeof noon)[]) => {
    const times = { periodCollection: { periods: [period, ...others] }, onBehalfOf };
    // The start serves as the progress id. A person who books the same start twice at this
    // exhibitor therefore gets the first meeting back, so tests that need two meetings use two
    // starts.
    const own = { progressId: `${period.start}`, name: 'Vans', note: 'Big ones', eventType: 'EventType.BOOTH', ...times } as const;
    const reply = await user.post(eventBoothApi.create, { ...vendor, ...own });
    // Gives the id, or the reason of the refusal, so that a test can compare either.
    return reply.success ? reply.eventId : reply.reason!;
  };
  const answer = (eventId: string, change: BoothChange, user = vera!) => user.post(eventBoothApi.update, { ...vendor, eventId, ...change });
  return { anna: anna!, ben: ben!, vera: vera!, book, answer };
}

test('an exhibitor hears of a booked meeting, and confirms it with staff and a place', async ({ backend }) => {
  const { anna, ben, vera, book, answer } = await people(backend);
  // Clears what Vera has heard before, so that the news checked below comes from the booking.
  await vera.news();
  const eventId = await book();
  expect((await backend.newestMail()).text).toMatch(/^Ben Adeyami .* Quayline: .*\d:\d\d.* \(.+\)\.$/);
  // The question is in German, as Ben reads it in his language, and the booking waits for an
  // answer.
  expect(await ben.read(eventId)).toMatchObject({ eventState: 'SCHEDULED_ONE', question: expect.stringContaining('bewegen') });
  const data = { ...vendor, eventIds: [eventId], iAmAdmin: true };
  expect(await vera.news()).toContainEqual({ type: 'VENDOR_EVENT_BOOTH', data });
  const read = { ...vendor, eventIdArray: [eventId] };
  expect(await vera.post(eventBoothApi.adminRead, read)).toMatchObject({ eventById: { [eventId]: { model: { name: 'Vans' } } } });
  // Ben may read his own meeting, but not through the call for the exhibitor's admins.
  expect(await ben.post(eventBoothApi.adminRead, read)).toMatchObject({ reason: 'FORBIDDEN' });

  const change = { confirm: true, staff: 'person23Prf', mapFeatureId: 'booth-A10' } as const;
  expect(await answer(eventId, change, ben)).toMatchObject({ reason: 'FORBIDDEN' });
  // Anna is not on the staff, and the other booth is not this exhibitor's. The rest of the request
  // stays valid, so the refusal comes from the one wrong value.
  for (const wrong of [{ staff: 'annaPrf' }, { mapFeatureId: 'booth-B11' }])
    expect(await answer(eventId, { ...change, ...wrong })).toMatchObject({ reason: 'BAD_REQUEST' });
  // Sent twice on purpose. The chat below must show a single confirmation.
  await answer(eventId, change);
  await answer(eventId, change);
  expect(await ben.read(eventId)).toMatchObject({
    eventState: 'SCHEDULED',
    admins: ['ben', 'person23'],
    orgMapFeatureId: 'booth-A10',
    place: 'Halle 1, A10',
  });
  expect(await ben.latest(chatOfBen, 5)).toEqual(['ben EVENT_INVITATION', 'vera PAIR_EVENT_SCHEDULED']);
  // Anna has no part in the meeting, and may not read it.
  expect(await anna.read(eventId)).toBe('FORBIDDEN');
});

test('each time that is proposed to an exhibitor has to be free', async ({ backend }) => {
  const { ben, book } = await people(backend);
  // Later runs from minute 80 to 100, and night is twelve hours after noon, when no meetings are
  // offered.
  const [later, night] = [30, 12 * 60].map((minutes) => ({ start: noon.start + minutes * MINUTE, end: noon.end + minutes * MINUTE }));
  // Noon alone would be free, as the next check shows. Together with the night it is refused as a
  // whole, and nothing is saved, so noon can be booked again with the same progress id.
  expect([await book(night), await book(noon, ben, null, night!)]).toEqual(['CONFLICT', 'CONFLICT']);
  expect(await ben.read(await book(noon, ben, null, later!))).toMatchObject({ eventState: 'VOTING_TWO' });
});

test('organisers are asked about a booking with an exhibitor that has no admins', async ({ backend }) => {
  const { ben } = await people(backend);
  // With no admins left, nobody at the exhibitor itself could answer.
  await backend.control('change', { kind: 'exhibitor', id: 'exhibitor1', fields: { admins: [] } });
  const times = { periodCollection: { periods: [noon] }, onBehalfOf: null };
  const own = { progressId: '1', name: 'Vans', note: 'Big ones', eventType: 'EventType.BOOTH', ...times } as const;
  const booked = await ben.post(eventBoothApi.create, { ...vendor, vendorId: 'exhibitor1', ...own });
  expect(booked).toMatchObject({ success: true });
  expect((await backend.newestMail()).to).toContain('agnes');
});

test('an exhibitor finds its meetings by how they stand', async ({ backend }) => {
  const { anna, vera, book, answer } = await people(backend);
  const find = async (queryFilter: ReturnType<typeof BoothQueryFilter.toJson>, user = vera) => {
    // Gives the ids in the order of the reply, or the reason if it is refused.
    const reply = await user.post(eventBoothApi.query, { ...vendor, queryFilter, cursor: null });
    return reply.success ? reply.events.map((it) => it.eventId) : reply.reason;
  };
  const eventId = await book();
  expect(await find('LATEST', anna)).toBe('FORBIDDEN');
  // The new booking comes first in both lists: it is the newest, and also the soonest.
  expect((await find('LATEST'))?.[0]).toBe(eventId);
  expect((await find('UPCOMING'))?.[0]).toBe(eventId);
  await answer(eventId, { confirm: true });
  // Confirming writes to Ben, in German.
  expect(await backend.newestMail()).toMatchObject({
    to: 'ben@sample.test',
    text: expect.stringMatching(/^„Vans“ findet statt: .*\d:\d\d/),
  });
  // The confirmed meeting has left the list, and two from the sample data remain.
  expect(await find('UNCONFIRMED')).toEqual([sams, 'booking2']);
});

test('who booked learns that a meeting was declined, from the chat and where free times are offered', async ({ backend }) => {
  const { ben, book, answer } = await people(backend);
  // Ben cancels this one himself, so the exhibitor is told.
  await ben.post(eventApi.cancel, { eventId: await book() });
  expect(await backend.newestMail()).toMatchObject({ to: 'vera@sample.test', subject: 'A meeting was cancelled' });
  // It starts 30 minutes later, as the same start would bring back the cancelled meeting.
  const eventId = await book({ start: noon.start + 30 * MINUTE, end: noon.end + 30 * MINUTE });
  await answer(eventId, { reject: true });
  expect(await backend.newestMail()).toMatchObject({ to: 'ben@sample.test', subject: 'Ein Termin fällt aus' });
  // Names the meeting that the exhibitor declined, and not the one Ben gave up himself.
  expect(await ben.post(finderApi.booth, { ...vendor, isLocal: true, onBehalfOf: null })).toMatchObject({ declined: [eventId] });
  expect(await ben.read(eventId)).toMatchObject({ eventState: 'CANCELED' });
  expect(await ben.latest(chatOfBen, 1)).toEqual(['vera PAIR_EVENT_CANCEL']);
  // A declined meeting cannot be revived by confirming it.
  expect(await answer(eventId, { confirm: true })).toMatchObject({ message: 'This meeting was cancelled.' });
});

test('whoever receives a visitor has nothing else then, and hears of it', async ({ backend }) => {
  const { ben, book, answer } = await people(backend);
  const luca = { confirm: true, staff: 'person23Prf' } as const;
  const [later, last] = [30, 60].map((minutes) => ({ start: noon.start + minutes * MINUTE, end: noon.end + minutes * MINUTE }));
  // Keeps Luca busy from minute 60 to 75. That overlaps noon, which ends at 70, but not the later
  // time, which starts at 80.
  const atTable = { period: { start: noon.start + 10 * MINUTE, end: noon.start + 25 * MINUTE } };
  await backend.control('change', { kind: 'meeting', id: 'reservation5', fields: atTable });
  const isBusy = { reason: 'CONFLICT', message: 'Luca Jankovic has something else then.' };

  const first = await book();
  expect(await answer(first, luca)).toMatchObject(isBusy);
  // The time itself is free, so Vera can receive the visitor in his place.
  expect(await answer(first, { ...luca, staff: 'veraPrf' })).toMatchObject({ event: { admins: ['ben', 'vera'] } });

  const second = await book(later);
  expect(await answer(second, luca)).toMatchObject({ event: { admins: ['ben', 'person23'] } });
  const mail = await backend.newestMail();
  // Luca is told by a mail of his own when he is assigned.
  expect(mail).toMatchObject({ to: 'person23@sample.test', text: expect.stringMatching(/^Ben Adeyami .* Quayline: .*\d:\d\d/) });
  // Frees noon at the exhibitor, so that the conflicts below come from Luca's other meeting alone.
  await answer(first, { reject: true });
  expect(await answer(second, { periodCollection: { periods: [noon] } })).toMatchObject(isBusy);
  // The visitor runs into the same conflict when moving the meeting, though without assigning
  // anybody.
  expect(await ben.post(eventApi.movePeriod, { eventId: second, period: noon })).toMatchObject({ reason: 'CONFLICT' });
  // From minute 110 to 130 Luca has nothing else.
  expect(await ben.post(eventApi.movePeriod, { eventId: second, period: last! })).toMatchObject({ event: { period: last } });
});

test('a staff member who declines leaves the meeting to others, and the visitor who does so cancels it', async ({ backend }) => {
  const { anna, ben, vera, book, answer } = await people(backend);
  // Anna becomes staff just for this test, so that she can be assigned and can decline.
  await backend.control('change', { kind: 'exhibitor', id: 'exhibitor0', fields: { staff: ['annaPrf'] } });
  const reply = (user: typeof ben, eventId: string, reply: 'YES' | 'NO') => user.post(eventApi.rsvp, { eventId, reply });
  const time = { start: noon.start + HOUR, end: noon.end + HOUR };
  // Asks the finder as Ben does, and looks for a free slot with the same start.
  const isFree = async () => {
    const found = await ben.post(finderApi.booth, { ...vendor, isLocal: true, onBehalfOf: null });
    return found.success && found.available.some(({ start }) => start === time.start);
  };
  const eventId = await book(time);
  await answer(eventId, { confirm: true, staff: 'annaPrf' });

  // The meeting goes on without her: it stays scheduled, Vera is told to find somebody else, and
  // the time remains taken.
  await reply(anna, eventId, 'NO');
  expect(await backend.newestMail()).toMatchObject({
    to: 'vera@sample.test',
    text: expect.stringMatching(/^The staff member for “Vans” has declined: .*\d:\d\d/),
  });
  expect(await ben.read(eventId)).toMatchObject({ eventState: 'SCHEDULED', admins: ['ben'] });
  expect(await isFree()).toBe(false);
  // She can change her mind, and is the assigned host again.
  await reply(anna, eventId, 'YES');
  expect(await ben.read(eventId)).toMatchObject({ admins: ['ben', 'anna'] });

  // The same reply from the visitor ends the meeting, and its time is offered again.
  await reply(ben, eventId, 'NO');
  expect(await backend.newestMail()).toMatchObject({ to: 'vera@sample.test', subject: 'A meeting was cancelled' });
  expect(await vera.post(eventBoothApi.adminRead, { ...vendor, eventIdArray: [eventId] })).toMatchObject({
    eventById: { [eventId]: { model: { eventState: 'CANCELED' } } },
  });
  expect(await isFree()).toBe(true);
});

test('an exhibitor can take meetings without confirming them, and moves none to a time that is taken', async ({ backend }) => {
  const { ben, vera, book, answer } = await people(backend);
  // Two times with room for one meeting each, starting at minutes 50 and 80. A second booking at
  // either has to be refused.
  const items = [noon, { start: noon.end + 10 * MINUTE }].map(({ start }) => ({ time: start, numSlots: 1 }));
  await vera.post(vendorBoothRosterApi.update, { ...vendor, autoConfirm: true, items });
  const later = { start: noon.end + 10 * MINUTE, end: noon.end + 30 * MINUTE };
  // Vera books the second for another person, so that both times are taken.
  const [first, second] = [await book(), await book(later, vera, 'person40Prf')];
  // The mail has to name the visitor, not a placeholder.
  expect((await backend.newestMail()).text).not.toContain('Somebody');
  // Scheduled at once, without an answer from Vera and without staff.
  expect(await ben.read(first)).toMatchObject({ eventState: 'SCHEDULED', admins: ['ben'] });
  // The taken time is refused on its own, and also as one choice beside the meeting's own time.
  for (const periods of [[later], [noon, later]])
    expect(await answer(first, { periodCollection: { periods } })).toMatchObject({ reason: 'CONFLICT' });
  // Declining the second gives its time back, and the move that was refused before now works.
  await answer(second, { reject: true });
  expect(await answer(first, { periodCollection: { periods: [later] } })).toMatchObject({ event: { period: later } });
});
