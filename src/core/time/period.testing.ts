import type { Day } from './day.api';
import { TimedPeriod } from './period.api';

/** In the device's time zone. */
export function periodOn({ year, month, day }: Day, hour: number, minute: number, minutes: number): TimedPeriod {
  return TimedPeriod.fromStartDate(new Date(year, month, day, hour, minute), minutes);
}
