import { Day } from '../../src/core/time/day.api';
import { type PeriodJson, TimedPeriod } from '../../src/core/time/period.api';
import type { OrganizationJson } from '../../src/repositories/organization/organization.api';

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

/** Whether the event takes place on that day. */
export function isDayOf({ occurs, timezone }: OrganizationJson, day: Day): boolean {
  return !!occurs?.some((period) => {
    if ('startDay' in period) return !day.isEarlierThan(Day.fromJson(period.startDay)) && !day.isLaterThan(Day.fromJson(period.endDay));
    const [first, last] = [period.start, period.end].map((time) => Day.fromDate(new Date(time), timezone ?? 'UTC'));
    return !day.isEarlierThan(first!) && !day.isLaterThan(last!);
  });
}
