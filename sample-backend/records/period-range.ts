import { Day } from '../../src/core/time/day.api';
import { type PeriodJson, TimedPeriod } from '../../src/core/time/period.api';

/** A whole day goes from midnight to midnight in the given time zone. */
export function rangeOf(period: PeriodJson, zone: string): TimedPeriod {
  if (!('startDay' in period)) return TimedPeriod.fromJson(period);
  return TimedPeriod.fromDates(Day.fromJson(period.startDay).startDate(zone), Day.fromJson(period.endDay).endDate(zone));
}

/** Until when people can still agree on it, in milliseconds. Of a whole day, the rest may do. */
export function latestStart(period: PeriodJson, zone: string): number {
  const { start, end } = rangeOf(period, zone);
  return ('startDay' in period ? end : start).getTime();
}
