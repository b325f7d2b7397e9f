import { Day } from '@core/time/day.api';
import type { Period } from '@core/time/period.api';
import { periodOn } from '@core/time/period.testing';
import { canVoteOn } from '@repositories/event/meeting-rules';
import { firstTime, furtherTime, inOrder, timeOn } from './meeting-times';

const today = new Day(2026, 5, 17);
const on = (days: number, hour: number, minute = 0) => periodOn(Day.makeFutureDay(today, days), hour, minute, 45);
const times = ({ start, end }: Period) => `${start.toString().slice(4, 21)} to ${end.toString().slice(16, 21)}`;

it.each([
  ['2026-06-17T11:10', 'Jun 17 2026 11:30 to 12:00'],
  ['2026-06-17T11:25', 'Jun 17 2026 11:30 to 12:00'],
  ['2026-06-17T11:26', 'Jun 17 2026 12:00 to 12:30'],
  ['2026-06-17T23:45', 'Jun 18 2026 00:00 to 00:30'],
  ['2026-06-17T23:56', 'Jun 18 2026 00:30 to 01:00'],
  ['2026-06-18T00:00', 'Jun 18 2026 00:30 to 01:00'],
  ['2026-03-29T01:40', 'Mar 29 2026 03:00 to 03:30'], // the clocks skip an hour
  ['2026-10-25T02:10+01:00', 'Oct 25 2026 02:30 to 03:00'], // the second time that night
])('at %s, first proposes %s', (now, proposed) => {
  expect(times(firstTime(new Date(now)))).toBe(proposed);
});

it.each([
  ['2026-06-17T11:10', 0, 'Jun 17 2026 19:00 to 20:30'],
  ['2026-06-17T11:10', 4, 'Jun 21 2026 19:00 to 20:30'],
  ['2026-06-17T18:50', 0, 'Jun 17 2026 19:30 to 21:00'],
  ['2026-06-17T23:40', 0, 'Jun 17 2026 23:55 to 01:25'],
  ['2026-06-17T23:40', 1, 'Jun 18 2026 19:00 to 20:30'],
  ['2026-06-17T23:50', 0, 'Jun 18 2026 00:30 to 02:00'],
  ['2026-06-18T00:00', 1, 'Jun 18 2026 19:00 to 20:30'],
])('at %s, proposes a dinner in %i days for %s', (now, days, proposed) => {
  const dinner = periodOn(Day.makeFutureDay(today, 9), 19, 0, 90);
  const time = timeOn(Day.makeFutureDay(today, days), dinner, new Date(now));
  expect(times(time)).toBe(proposed);
  expect(canVoteOn([time], new Date(now))).toBe(true);
});

it.each<{ what: string; now?: string; options: readonly Period[]; from: number; further?: Period }>([
  { what: 'right after the first one', options: [on(0, 14)], from: 0, further: on(0, 14, 45) },
  { what: 'after those that are there', options: [on(0, 14), on(0, 14, 45)], from: 0, further: on(0, 15, 30) },
  { what: 'after the one from which it is added', options: [on(0, 9), on(1, 14)], from: 1, further: on(1, 14, 45) },
  { what: 'not before it is possible', now: '2026-06-17T16:00', options: [on(0, 14)], from: 0, further: on(0, 16, 15) },
  { what: 'not on the next day', options: [on(0, 23, 30)], from: 0, further: undefined },
])('adds an option $what', ({ now = '2026-06-17T11:10', options, from, further }) => {
  expect(furtherTime(options, options[from]!, new Date(now))?.key).toBe(further?.key);
});

it('puts options in order, each once', () => {
  expect(inOrder([on(1, 9), on(0, 14), on(1, 9)]).map(times)).toEqual([on(0, 14), on(1, 9)].map(times));
});
