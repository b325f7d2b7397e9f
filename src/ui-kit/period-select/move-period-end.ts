import type { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import { movePeriod } from '@core/time/move-period';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';

/** Makes a period end at `end`, or on that day. If it would end before it starts, the start moves along. */
export function movePeriodEnd(period: Period, end: Date, clock: Clock): Period {
  if (period.isTimed) return period.start <= end ? TimedPeriod.fromDates(period.start, end) : movePeriod(period.toTimed(), { end }, clock);
  const endDay = Day.fromDate(end);
  const startDay = period.startDay.isLaterThan(endDay) ? Day.makeFutureDay(endDay, 1 - period.numOfDays()) : period.startDay;
  return AllDayPeriod.fromDays(startDay, endDay);
}
