/*
 * Checks how sessions become rows of the programme list and of the line-up. A table of cases runs
 * the same four sessions through different choices of days and writes each row as a short text, so
 * that order, headings and parts of days are compared in one go. The second test is about the
 * line-up, which takes the rows of the list and joins those that begin together. Instants are
 * written with the offset of Tokyo, so the zone of the device does not change them.
 */
import { OrgEventId } from '@core/ids/org-ids';
import { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import { TimedPeriod } from '@core/time/period.api';
import { ReferenceDate } from '@core/time/reference-date';
import type { ProgramData, ProgramItem } from '@repositories/program/lecture-program-data.service';
import type { FilterDay } from './program-filter.facade';
import { lineUpRows, programListRows } from './program-list-rows';

/** The device is elsewhere. */
const clock = new Clock('Asia/Tokyo', 'en-GB');
const at = (time: string) => new Date(`${time}+09:00`);
/**
 * Months count from zero, so the 2 is March. `partsIn` reads these two values to choose the parts
 * of each session.
 */
const dataAt = (time: string) =>
  ({ today: new Day(2026, 2, 11), referenceDate: new ReferenceDate(at(`2026-03-11T${time}`)) }) as ProgramData;
const data = dataAt('09:30');
const item = (name: string, start: string, end: string) => ({
  lecture: {
    orgEventId: OrgEventId.make('expo', name),
    period: TimedPeriod.fromDates(at(`2026-03-${start}`), at(`2026-03-${end}`)),
  },
  clock,
});

// A missing time means that the session begins or ends on another day: `- walk 2/3` is the middle
// one of three. At 01:30 the party still runs, so it is listed under the 10th although the 11th is
// chosen; at 09:30 that choice no longer has it.
it.each<[FilterDay, readonly string[], string?]>([
  [
    'ALL',
    [
      ...['2026-03-10', '10:00- walk 1/3', '20:00- hack 1/2', '22:00-02:00 party'],
      ...['2026-03-11', '- walk 2/3', '-15:00 hack 2/2', '09:00-10:00 talk', '2026-03-12', '-16:00 walk 3/3'],
    ],
  ],
  [
    'UPCOMING',
    ['2026-03-10', '22:00-02:00 party', '2026-03-11', '- walk 2/3', '-15:00 hack 2/2', '09:00-10:00 talk', '2026-03-12', '-16:00 walk 3/3'],
  ],
  [new Day(2026, 2, 12), ['2026-03-12', '-16:00 walk 3/3']],
  [new Day(2026, 2, 11), ['2026-03-11', '- walk 2/3', '-15:00 hack 2/2', '09:00-10:00 talk']],
  [new Day(2026, 2, 11), ['2026-03-10', '22:00-02:00 party', '2026-03-11', '- walk 2/3', '-15:00 hack 2/2', '09:00-10:00 talk'], '01:30'],
])('The list for %s has a session of several days on each of them, and what ends at night once', (scope, expected, now = '09:30') => {
  // Not in order of time, so that the expected lists depend on the sorting.
  const items = [
    item('hack', '10T20:00', '11T15:00'),
    item('walk', '10T10:00', '12T16:00'),
    item('party', '10T22:00', '11T02:00'),
    item('talk', '11T09:00', '11T10:00'),
  ] as unknown as ProgramItem[];
  const rows = programListRows(items, dataAt(now), scope);
  const time = (date?: Date) => (date ? clock.time(date) : '');
  const words = rows.map((row) => {
    if (row.itemType === 'DATE_HEADER') return `${row.day}`;
    const { start, end, dayOf } = row.part!;
    return `${time(start)}-${time(end)} ${row.sessionId.split('-').at(-1)}${dayOf ? ` ${dayOf.number}/${dayOf.count}` : ''}`;
  });
  expect(words).toEqual(expected);
  // A session of several days has a card on each, so its later cards need the day in their id to
  // stay distinct.
  expect(new Set(rows.map(({ id }) => id)).size).toBe(rows.length);
});

describe('The rows of the line-up', () => {
  it('hold the sessions that begin together, under the headings of their days', () => {
    // Seven sessions begin together on the 11th, one more than a row holds, hence a row of six and
    // a row of one. Their ends differ, which must not separate them.
    const starts = ['2026-03-10T10:00', '2026-03-10T10:00', '2026-03-10T10:05', ...Array(7).fill('2026-03-11T10:05')];
    const items = starts.map((start, i) => ({
      lecture: {
        orgEventId: OrgEventId.make('expo', `session${i}`),
        period: TimedPeriod.fromDates(at(start), at(`${start.slice(0, 10)}T11:0${i}`)),
      },
      clock,
    }));
    const rows = lineUpRows(items as unknown as ProgramItem[], data);
    expect(rows.map((row) => (row.itemType === 'LINE_UP' ? row.cards.map(({ id }) => id.at(-1)).join() : row.day.toString()))).toEqual([
      '2026-03-10',
      '0,1',
      '2',
      '2026-03-11',
      '3,4,5,6,7,8',
      '9',
    ]);
  });
});
