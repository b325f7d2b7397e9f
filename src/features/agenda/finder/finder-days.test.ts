/*
 * Checks how free times and plans are arranged by day, and how a time is written for somebody in
 * another zone. The helpers build small inputs around a fixed moment, 11:10 on 17 June 2026, and
 * each test reduces the result to labels, times or counts. Dates without an offset are in the
 * device's zone, and the expected texts hold only if that zone keeps the same hours as Berlin,
 * with its summer time.
 */
import { TestBed } from '@angular/core/testing';
import { ClockService } from '@core/time/clock.service';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import { EventType } from '@repositories/organization/event-type';
import { DAYS_AT_ONCE, type DaysInput, finderDays, timeOption } from './finder-days';

const clock = () => TestBed.inject(ClockService).here;
/** With plain blanks in place of the narrow ones that times are written with. */
const plain = <T>(it: T): T => it && JSON.parse(JSON.stringify(it).replace(/\s/g, ' '));
const at = (start: string, minutes = 30) => TimedPeriod.fromStartDate(new Date(start), minutes);
/**
 * Has only some fields of a meeting, hence the cast. The creator is the account that `list` uses,
 * so these are the user's own events.
 */
const event = (eventId: string, period: Period | undefined, eventType: EventType = EventType.GENERIC) =>
  ({ eventId, name: eventId, eventType, eventState: 'EventState.PAST', period, creator: 'anna', rsvp: new Map() }) as never;

/**
 * What a test passes comes last in the call below and replaces these empty defaults.
 */
function list(input: Partial<DaysInput>) {
  const nothing = { available: [], events: [], planned: [], declined: [], colors: new Map(), accountId: 'anna', movedEventId: undefined };
  const now = new ReferenceDate(new Date('2026-06-17T11:10'));
  return finderDays({ ...nothing, now, clock: clock(), there: { zone: 'Europe/Berlin' }, listed: { count: DAYS_AT_ONCE }, ...input });
}

const days = (input: Partial<DaysInput>) => list(input).days;

it("lists by day what is free from now on, with the user's own events in between", () => {
  // Out of order on purpose, as the result has to be sorted. The 11:00 slot began before 11:10 and
  // drops out, and so does the poll, which has no period. Months count from 0, so 5 is June.
  const found = days({
    available: ['2026-06-18T09:00', '2026-06-17T11:00', '2026-06-17T11:30', '2026-06-17T12:30', '2026-06-17T12:00'].map((it) => at(it)),
    events: [
      event('lunch', at('2026-06-17T12:15', 15)),
      event('poll', undefined),
      event('journey', AllDayPeriod.fromDays(new Day(2026, 5, 17))),
    ],
  });
  const shown = found.map(({ label, parts }) => [
    label,
    ...parts.map((part) => (part.type === 'FREE' ? part.options.map(({ times }) => times) : `${part.blocker.name}, ${part.blocker.times}`)),
  ]);
  // Parts are ordered by their start and overlaps are not removed: the slot at 12:00 stays, though
  // lunch begins at 12:15. Lunch ends the first group, so 12:30 opens a new one.
  expect(plain(shown)).toEqual([
    [
      'Wednesday, 17 Jun 2026',
      'journey, All day',
      ['11:30 AM – 12:00 PM', '12:00 – 12:30 PM'],
      'lunch, 12:15 – 12:30 PM',
      ['12:30 – 1:00 PM'],
    ],
    ['Thursday, 18 Jun 2026', ['9:00 – 9:30 AM']],
  ]);
});

it('has the days and times of an event in another time zone, if these count', () => {
  // Tokyo is seven hours ahead in June: 16:30 becomes 23:30 on Wednesday, while 17:00 becomes
  // midnight and belongs to Thursday. Dinner at 18:00 follows at 1:00.
  const [day, ...others] = days({
    ...{ clock: clock().in('Asia/Tokyo'), available: ['2026-06-17T16:30', '2026-06-17T17:00'].map((it) => at(it)) },
    events: [event('dinner', at('2026-06-17T18:00'))],
  });
  expect([day?.label, others[0]?.label]).toEqual(['Wednesday, 17 Jun 2026 (GMT+9)', 'Thursday, 18 Jun 2026 (GMT+9)']);
  expect(plain(others[0]?.parts)).toMatchObject([
    { options: [{ times: '12:00 – 12:30 AM', timesThere: 'Berlin: 17 Jun, 5:00 – 5:30 PM' }] },
    { blocker: { times: '1:00 – 1:30 AM' } },
  ]);
});

it('also lists what else the user has planned on these days, and still offers the times during it', () => {
  const planned = (id: string, start: string, minutes = 30) => ({ id, title: id, period: at(start, minutes) });
  // Lunch is in both lists under one id and must appear once. Breakfast is over by 11:10. The
  // dentist is on a day without free times or events of the finder, and other plans do not add a
  // day.
  const [day, ...others] = days({
    available: ['2026-06-17T12:00', '2026-06-17T12:30'].map((it) => at(it)),
    events: [event('lunch', at('2026-06-17T13:00'))],
    planned: [
      planned('keynote', '2026-06-17T12:00', 15),
      planned('lunch', '2026-06-17T13:00'),
      planned('breakfast', '2026-06-17T08:00'),
      planned('dentist', '2026-06-18T09:00'),
    ],
  });
  const shown = day?.parts.map((part) => (part.type === 'FREE' ? part.options.length : part.blocker.name));
  // The keynote starts together with the first free time and goes before it, so both free times
  // stay in one group.
  expect([shown, others]).toEqual([['keynote', 2, 'lunch'], []]);
});

it('has what lasts several days on each one that is still to come', () => {
  const [start, hack] = ['2026-06-16T20:00', '2026-06-17T20:00'];
  // The fair runs for 50 hours, until 22:00 on 18 June; hack runs for 19 hours, until 15:00 that
  // day.
  const found = days({
    available: ['2026-06-18T16:00', '2026-06-19T09:00'].map((it) => at(it)),
    events: [event('fair', at(start, 50 * 60))],
    planned: [{ id: 'hack', title: 'hack', period: at(hack, 19 * 60) }],
  });
  const shown = found.map(({ label, parts }) => [
    label.slice(0, 3),
    ...parts.map((part) => (part.type === 'FREE' ? part.options.length : `${part.blocker.times} ${part.blocker.name}`)),
  ]);
  // The fair began on Tuesday, but that day is past and not listed. On Thursday both plans count
  // from midnight, so the one that lasts longer comes first.
  expect(plain(shown)).toEqual([
    ['Wed', 'All day fair', 'from 8:00 PM hack'],
    ['Thu', 'until 10:00 PM fair', 'until 3:00 PM hack', 1],
    ['Fri', 1],
  ]);
});

it('lists a week of a long period, from the day that the user chooses', () => {
  // The clocks go back in the night to the second Sunday.
  const start = +new Date('2026-10-17T23:00+02:00');
  // 1440 half hours are 30 days of 24 hours. They end at 22:00 on 16 November, an hour earlier on
  // the clock than they began, because of the extra hour in October.
  const available = Array.from({ length: 30 * 48 }, (_, i) => TimedPeriod.fromStartDate(new Date(start + i * 30 * MINUTE), 30));
  const shown = (listed: DaysInput['listed']) => {
    const { days: found, hasMore } = list({ available, clock: clock().in('Europe/Berlin'), listed });
    const counts = found.map(({ parts }) => parts.flatMap((it) => (it.type === 'FREE' ? it.options : [])).length);
    return [found[0]?.label.replace(/, 2026.*| 2026.*/, ''), counts.join(' '), hasMore];
  };
  // Two slots are left on the first evening, seven full days have 48 each, and the day with 25
  // hours has 50.
  expect(shown({ count: 9 })).toEqual(['Saturday, 17 Oct', '2 48 48 48 48 48 48 48 50', true]);
  // Month 10 is November. Only three days are left from the 14th, the last one with 44 slots up to
  // 22:00, so nothing follows.
  expect(shown({ from: new Day(2026, 10, 14), count: 7 })).toEqual(['Saturday, 14 Nov', '48 48 44', false]);
  // 40 slots cover 20 hours on two days, which is no more than are listed at once, so there is no
  // span.
  expect(list({ available: available.slice(0, 40) }).span).toBeUndefined();
});

it('says which meetings the exhibitor has declined, and which one is being moved', () => {
  // The type also serves as the id, which is what `declined` and `movedEventId` are compared with.
  // All three have the same times, so they keep the order given here.
  const events = [EventType.BOOTH, EventType.PHONE_BOOTH, EventType.SPOT].map((it) => event(it, at('2026-06-17T12:00'), it));
  const [day] = days({ events, declined: [EventType.BOOTH, EventType.PHONE_BOOTH], movedEventId: EventType.SPOT });
  expect(day?.parts.map((it) => it.type === 'BLOCKER' && [it.blocker.badge?.message, it.blocker.isCurrent])).toEqual([
    ['Meeting canceled by partner company', false],
    ['Video call canceled by partner company', false],
    [undefined, true],
  ]);
});

// Johannesburg has no summer time: it agrees with Berlin in June, but is an hour ahead on 28
// March, the day before the clocks change in Europe.
it.each([
  ['nothing where the clocks agree', '2026-06-17T12:00', 'Africa/Johannesburg', undefined],
  ['the time of somebody elsewhere', '2026-06-17T12:00', 'America/New_York', 'Ben: 6:00 – 6:30 AM'],
  ['the day too, if it is another one', '2026-06-17T23:00', 'Asia/Tokyo', 'Ben: 18 Jun, 6:00 – 6:30 AM'],
  ['the hour by which they are apart only in these weeks', '2026-03-28T12:00', 'Africa/Johannesburg', 'Ben: 1:00 – 1:30 PM'],
  ['nothing for an event without a time zone', '2026-06-17T12:00', '', undefined],
])('adds %s', (_, start, zone, expected) => {
  expect(plain(timeOption(at(start), { clock: clock(), there: { zone, name: 'Ben' } }).timesThere)).toBe(expected);
});
