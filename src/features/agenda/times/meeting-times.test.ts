import { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { firstTime, furtherOption, inOrder } from './meeting-times';

const today = new Day(2026, 5, 17);
const on = (days: number, hour: number, minute = 0) => TimedPeriod.fromDayTime(Day.makeFutureDay(today, days), hour, minute, 45);
const wholeDay = (days: number) => AllDayPeriod.fromDays(Day.makeFutureDay(today, days));
const times = ({ start, end }: Period) => `${start.toString().slice(4, 21)} to ${end.toString().slice(16, 21)}`;

it.each([
  ['2026-06-17T11:10', 'Jun 17 2026 11:30 to 12:00'],
  ['2026-06-17T11:25', 'Jun 17 2026 11:30 to 12:00'],
  ['2026-06-17T11:26', 'Jun 17 2026 12:00 to 12:30'],
  ['2026-06-17T23:45', 'Jun 18 2026 00:00 to 00:30'],
  ['2026-03-29T01:40', 'Mar 29 2026 03:00 to 03:30'], // the clocks skip an hour
])('at %s, first proposes %s', (now, proposed) => {
  expect(times(firstTime(new Date(now)))).toBe(proposed);
});

it.each<{ what: string; options: readonly Period[]; from: number; isSameDay: boolean; further: Period }>([
  { what: 'right after the first one', options: [on(0, 14)], from: 0, isSameDay: true, further: on(0, 14, 45) },
  { what: 'after those that are there', options: [on(0, 14), on(0, 14, 45)], from: 0, isSameDay: true, further: on(0, 15, 30) },
  { what: "at the first one's time on another day", options: [on(0, 14), on(1, 9)], from: 1, isSameDay: true, further: on(1, 14, 45) },
  { what: 'on the next day', options: [on(0, 14)], from: 0, isSameDay: false, further: on(1, 14) },
  { what: 'on the next free day', options: [on(0, 14), on(1, 14), on(0, 9)], from: 0, isSameDay: false, further: on(2, 14) },
  { what: 'at the time of the third one', options: [on(0, 14), on(1, 14), on(0, 9)], from: 2, isSameDay: false, further: on(1, 9) },
  { what: 'for whole days too', options: [wholeDay(0), wholeDay(1)], from: 1, isSameDay: false, further: wholeDay(2) },
])('adds an option $what', ({ options, from, isSameDay, further }) => {
  expect(furtherOption(options, options[from]!, isSameDay).key).toBe(further.key);
});

it('puts options in order, each once', () => {
  expect(inOrder([on(1, 9), on(0, 14), on(1, 9)]).map(times)).toEqual([on(0, 14), on(1, 9)].map(times));
});
