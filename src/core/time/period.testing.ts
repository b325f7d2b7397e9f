/*
 * Builds a period for tests from a day, a clock time and a length.
 */
import type { Day } from './day.api';
import { TimedPeriod } from './period.api';

/** In the device's time zone. */
export function periodOn(day: Day, hour: number, minute: number, minutes: number): TimedPeriod {
  // 10:45 is minute 60 * 10 + 45 = 645 of the day.
  return TimedPeriod.fromStartDate(day.instantAt(60 * hour + minute), minutes);
}
