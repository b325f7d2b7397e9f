/*
 * Checks where sessions land on the day table and at which time the table opens. Short rows of
 * name, start, end and room become just enough programme data for the layout, and the resulting
 * overlays are reduced to number triples that are easy to compare. One unit is a half-hour column
 * or a row. The clock has a fixed zone and `now` is passed in, so the results do not depend on the
 * device.
 */
import { OrgEventId } from '@core/ids/org-ids';
import { StatusArray } from '@core/store/status-array';
import { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import { TimedPeriod } from '@core/time/period.api';
import { ReferenceDate } from '@core/time/reference-date';
import type { ProgramData } from '@repositories/program/lecture-program-data.service';
import { firstTime, firstTimeOn, makeDayTable, scrollPositionOf } from './day-table-layout';

type Row = readonly [name: string, start: Date, end: Date, room?: string];

/** The device is elsewhere, and its hours begin at other times. */
const clock = new Clock('Asia/Kolkata', 'en-GB');
/**
 * The month counts from zero, so `at(3, 9, 30)` is 3 July 2026 at 09:30, given as 570 minutes
 * after midnight.
 */
const at = (day: number, hour: number, minute = 0) => clock.instantAt(new Day(2026, 6, day), hour * 60 + minute);

/** "Break" is no room, but makes the session a break. */
function tableOf(rows: readonly Row[], now = at(1, 0)) {
  const program = rows.map(([name, start, end, room]) => {
    const period = TimedPeriod.fromDates(start, end);
    return {
      lecture: { orgEventId: OrgEventId.make('expo', name), orgIsPublished: true, orgIsBlocker: room === 'Break', period },
      clock,
      room: room && room !== 'Break' ? { getId: () => room, name: room, order: room === 'Hall' ? 0 : 1 } : undefined,
    };
  });
  const data = { program: new StatusArray(program, 'COMPLETE'), clock, today: clock.dayOf(now), referenceDate: new ReferenceDate(now) };
  return makeDayTable(data as unknown as ProgramData);
}

/** The place of each overlay: column, row and width. */
const places = ({ overlays }: ReturnType<typeof tableOf>) =>
  Object.fromEntries(
    overlays.map((it) => {
      // What follows `expo-` may end in a date, as in `party-2026-07-04`, which keeps the parts of
      // one session apart. Equal names would overwrite each other.
      const name = it.itemType === 'ROOM_LABEL' ? it.roomName : it.trackBy.replace(/^.*expo-/, '');
      return [name, [it.column, it.row, it.width].map((n) => +n.toFixed(2))];
    }),
  );

// In the midnight case the axis begins at 21:30, so `hint` at 21:45 is at 0.5, and its five
// minutes are drawn as a whole column. `toast` is drawn from 23:30, so that half an hour fits
// before midnight. Column 5 is the gap between the days, and the rest of `party` takes 6 to 11. It
// ends six hours before `talk`, more than the two that split a day, so another gap follows and
// `talk` is at 13.
it.each<[string, readonly Row[], Record<string, readonly number[]>]>([
  [
    'by room, with breaks first and sessions without a room last',
    [
      ['keynote', at(3, 9), at(3, 10), 'Loft'],
      ['walk', at(3, 9), at(3, 9, 45)],
      ['coffee', at(3, 10), at(3, 10, 30), 'Break'],
      ['talk', at(3, 10, 30), at(3, 11), 'Hall'],
    ],
    { coffee: [2, 0, 1], Hall: [0, 3, 4], talk: [3, 4, 1], Loft: [0, 7, 4], keynote: [0, 8, 2], 'No room': [0, 11, 4], walk: [0, 12, 1.5] },
  ],
  [
    'below each other when they overlap in one room, and not when they only touch',
    [
      ['a', at(3, 9), at(3, 10), 'Hall'],
      ['b', at(3, 9, 30), at(3, 10, 30), 'Hall'],
      ['c', at(3, 10), at(3, 11), 'Hall'],
    ],
    { Hall: [0, 0, 4], a: [0, 1, 2], b: [1, 4, 2], c: [2, 1, 2] },
  ],
  [
    'for half an hour at least, and after midnight on the next day',
    [
      ['hint', at(3, 21, 45), at(3, 21, 50)],
      ['party', at(3, 22), at(4, 3)],
      ['toast', at(3, 23, 45), at(4, 0, 10)],
      ['talk', at(4, 9), at(4, 10)],
    ],
    {
      hint: [0.5, 0, 1],
      party: [1, 3, 4],
      toast: [4, 0, 1],
      'party-2026-07-04': [6, 0, 6],
      'toast-2026-07-04': [6, 3, 1],
      talk: [13, 0, 2],
    },
  ],
  [
    'of several days on each of them, in the hours of the others',
    [
      ['walk', at(3, 10), at(5, 16)],
      ['a', at(3, 12), at(3, 13)],
      ['b', at(4, 9), at(4, 10)],
      ['c', at(5, 15), at(5, 17)],
    ],
    {
      'walk-2026-07-03': [0, 0, 6],
      a: [4, 3, 2],
      'walk-2026-07-04': [7, 0, 2],
      b: [7, 3, 2],
      'walk-2026-07-05': [10, 0, 2],
      c: [10, 3, 4],
    },
  ],
  [
    'that fill their day in the hours of the others',
    [
      ['desk', at(3, 0), at(4, 0)],
      ['a', at(3, 9), at(3, 10)],
    ],
    { 'desk-2026-07-03': [0, 0, 2], a: [0, 3, 2] },
  ],
])('places sessions %s', (_, rows, expected) => expect(places(tableOf(rows))).toEqual(expected));

describe('of several days', () => {
  // The first session takes columns 0 to 3, column 4 is the gap, and 09:15 to 09:45 is widened to
  // the half hours from 09:00 to 10:00, columns 5 and 6.
  const rows: readonly Row[] = [
    ['first', at(3, 8), at(3, 10)],
    ['last', at(5, 9, 15), at(5, 9, 45)],
  ];

  it('has columns only for days with sessions, and a gap between them', () => {
    const { columns } = tableOf(rows);
    expect(columns.map(({ start }) => start && clock.dayOf(start).day)).toEqual([3, 3, 3, 3, undefined, 5, 5]);
    expect(columns.map(({ index }) => index)).toEqual([0, 1, 2, 3, 4, 5, 6]);
    expect(columns[5]!.start).toEqual(at(5, 9));
  });

  // At 09:45 the table opens at the first column from 08:45 on, which is 09:00, and the line is
  // 105 minutes after 08:00, so at 3.5.
  it.each([
    ['before the event', at(1, 12), at(3, 8), undefined],
    ['during a day', at(3, 9, 45), at(3, 9), 3.5],
    ['in the evening', at(3, 20), at(3, 8), undefined],
    ['on a day without sessions', at(4, 12), at(5, 9), undefined],
    ['after the event', at(9, 12), at(3, 8), undefined],
  ])('begins %s at the right time', (_, now, begin, line) => {
    const table = tableOf(rows, now);
    expect(firstTime(table, now)).toEqual(begin);
    expect(places(table)['TIME_LINE']?.[0]).toBe(line);
  });

  // A time without a column of its own leads to the next later one, and a time past the end to the
  // first column of the last day, here index 5.
  it.each([
    ['a day', at(5, 0), 5],
    ['a day that was filtered away', at(4, 0), 5],
    ['a time that was filtered away', at(6, 15), 5],
    ['an hour', at(3, 9), 2],
  ])('finds %s', (_, time, index) => {
    const table = tableOf(rows);
    const position = scrollPositionOf(table, { time, offset: -20, top: 50 });
    expect(table.columns.flatMap((column) => position.columnOffset(column) ?? [])).toEqual([-20]);
    expect(position.columnOffset(table.columns[index]!)).toBe(-20);
    expect(position.rowOffset({ index: 0 })).toBe(-50);
  });
});

// The night part of 4 July takes columns 5 to 10, so 00:40 is at 5 + 1.33. Unless that part is
// running, picking 4 July opens at `talk`, even on the evening before.
it.each([
  ['in the evening before', at(3, 23), at(3, 22), at(4, 9), 2],
  ['while it runs', at(4, 0, 40), at(4, 0), at(4, 0), 6.33],
  ['in the morning', at(4, 7), at(4, 9), at(4, 9), undefined],
  ['in the next evening', at(4, 20), at(4, 9), at(4, 9), undefined],
])('A day whose night has a session opens %s at the right time', (_, now, begin, picked, line) => {
  const rows: readonly Row[] = [
    ['party', at(3, 22), at(4, 3)],
    ['talk', at(4, 9), at(4, 10)],
  ];
  const table = tableOf(rows, now);
  expect([firstTime(table, now), firstTimeOn(new Day(2026, 6, 4), table)]).toEqual([begin, picked]);
  expect(places(table)['TIME_LINE']?.[0]).toBe(line);
});

// Here 4 July has nothing but the rest of `party`. Once that is over, the table opens on 5 July,
// and after the event it falls back to its very first column.
it.each([
  ['while it runs', at(4, 1), at(4, 0)],
  ['on the day after it', at(4, 12), at(5, 9)],
  ['after the event', at(9, 12), at(3, 22)],
])('A table whose night leads into a day without sessions opens %s at the right time', (_, now, begin) => {
  const rows: readonly Row[] = [
    ['party', at(3, 22), at(4, 2)],
    ['talk', at(5, 9), at(5, 10)],
  ];
  expect(firstTime(tableOf(rows, now), now)).toEqual(begin);
});
