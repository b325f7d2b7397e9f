import type { TimedPeriod } from '@core/time/period.api';
import type { ReferenceDate } from '@core/time/reference-date';

/** When a new session can begin: at the start of each of the format's time ranges that is still to come, the earliest first. */
export function startTimes(ranges: readonly TimedPeriod[], now: ReferenceDate): readonly Date[] {
  const starts = new Set(ranges.map(({ start }) => start.getTime()));
  return [...starts]
    .sort((a, b) => a - b)
    .map((start) => new Date(start))
    .filter((start) => now.isFuture(start));
}
