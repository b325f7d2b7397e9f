import { Day } from '@core/time/day.api';
import { localizePeriod } from '@core/time/localize';
import { TimedPeriod } from '@core/time/period.api';
import type { OrganizationModel } from '@repositories/organization/organization.service';

/** The days of an event that people can still plan, and those that they have chosen before. After the event, all of its days. */
export function eventDays(
  { occurs, timezone }: Pick<OrganizationModel, 'occurs' | 'timezone'>,
  chosen: readonly Day[],
  now: Date,
): readonly Day[] {
  const days = occurs.periods.flatMap((period) => {
    const { startDay, endDay } = timezone && period instanceof TimedPeriod ? localizePeriod(period, timezone) : period;
    return Array.from({ length: endDay.daysSince(startDay) + 1 }, (_, index) => Day.makeFutureDay(startDay, index));
  });
  const distinct = [...new Map(days.map((it) => [it.key, it])).values()].sort(Day.chronologicalCmp);
  const today = timezone ? Day.fromDate(now, timezone) : Day.fromLocalDate(now);
  const open = distinct.filter((it) => !it.isEarlierThan(today) || chosen.some((day) => day.equals(it)));
  return open.length ? open : distinct;
}
