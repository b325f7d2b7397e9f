/*
 * Checks how old and new days of an event are compared: which are lost, which are added, and by
 * how many days each old one shifts. The second test feeds the lost days of one change into the
 * next.
 */
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { Day } from '@core/time/day.api';
import { newDays, shiftsBetween } from './new-days';

const may = (day: number) => new Day(2026, 4, day);
const hours = (day: number) => TimedPeriod.fromDates(new Date(Date.UTC(2026, 4, day, 9)), new Date(Date.UTC(2026, 4, day, 17)));
const whole = (first: number, last: number) => AllDayPeriod.fromDays(may(first), may(last));

// Each row has the periods before and after, the days of May that are lost, and the shift for each
// old day. In the third row the new days are given in reverse, yet the earliest takes the place of
// the 18th.
it.each<[string, readonly Period[], readonly Period[], readonly number[], Readonly<Record<number, number>> | undefined]>([
  ['a week later', [hours(18), hours(19)], [hours(25), hours(26)], [18, 19], { 18: 7, 19: 7 }],
  ['by one day, entered as one period', [hours(18), hours(19)], [whole(19, 20)], [18], { 18: 1, 19: 1 }],
  ['with a pause between its days', [whole(18, 19)], [hours(23), hours(21)], [18, 19], { 18: 3, 19: 4 }],
  ['to other hours of the same days', [hours(18), hours(19)], [whole(18, 19)], [], { 18: 0, 19: 0 }],
  ['so that it ends earlier', [whole(18, 20)], [whole(18, 19)], [20], undefined],
  ['from no day', [], [hours(18)], [], undefined],
])('knows which sessions are left behind, and where they belong, when an event moves %s', (_, before, after, left, shifts) => {
  const found = newDays(before, after, 'Europe/Berlin');
  expect(found.left.map(({ day }) => day)).toEqual(left);
  // The table names days of May, while the shifts go by the key of a day, so these are converted
  // first.
  expect(found.shifts && [...found.shifts]).toEqual(shifts && Object.entries(shifts).map(([day, days]) => [may(Number(day)).key, days]));
});

it('remembers a day that was put off until the event has it again, and moves its sessions to the new date', () => {
  const withoutLast = newDays([whole(18, 20)], [whole(18, 19)], 'Europe/Berlin');
  const { left, added, shifts } = newDays([whole(18, 19)], [whole(18, 19), hours(27)], 'Europe/Berlin', withoutLast.left);
  // Two days became three, so there are no shifts for the whole event. Pairing just the lost 20th
  // with the added 27th gives 7.
  expect([left, added, shifts, shiftsBetween(left, added)]).toEqual([[may(20)], [may(27)], undefined, new Map([[may(20).key, 7]])]);
  expect(newDays([whole(18, 19)], [whole(18, 20)], 'Europe/Berlin', withoutLast.left).left).toEqual([]);
});
