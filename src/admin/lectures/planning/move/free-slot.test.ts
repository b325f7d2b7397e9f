/*
 * Checks where a session lands when its wanted time is taken, on a day from 8 to 20 o'clock.
 */
import { TimedPeriod } from '@core/time/period.api';
import { closestFreeSlot } from './free-slot';

const at = (hour: number, minute = 0) => new Date(2026, 5, 18, hour, minute);
const from = (start: Date, end: Date) => TimedPeriod.fromDates(start, end);

// Each row has the wanted start, the length in minutes, what is taken, and the expected start. In
// the third, 10:20 is rounded down to 10:15, and 45 minutes before that is 9:30. In the last,
// 19:30 is accepted although the session ends at 23:30, as only its start must lie within the day.
it.each<[string, Date, number, readonly TimedPeriod[], Date | undefined]>([
  ['where it is wanted, between others that it touches', at(10), 60, [from(at(9), at(10)), from(at(11), at(12))], at(10)],
  ['right after another one', at(10, 30), 60, [from(at(10), at(11))], at(11)],
  ['right before it, at a quarter of an hour', at(10), 45, [from(at(10, 20), at(12))], at(9, 30)],
  ['later, if both are equally close', at(10), 60, [from(at(10, 15), at(10, 45))], at(10, 45)],
  ['not in a gap that is too short', at(10), 60, [from(at(9), at(10, 10)), from(at(11), at(12))], at(12)],
  ['not before the day begins', at(8), 60, [from(at(8, 30), at(10))], at(10)],
  ['nowhere, if the day is full', at(8), 60, [from(at(7), at(21))], undefined],
  ['late, when it ends after the day', at(19, 30), 240, [], at(19, 30)],
])('puts a moved session %s', (_, wanted, minutes, taken, expected) => {
  const slot = closestFreeSlot(wanted, minutes, taken, from(at(8), at(20)));
  expect(slot).toEqual(expected && TimedPeriod.fromStartDate(expected, minutes));
});
