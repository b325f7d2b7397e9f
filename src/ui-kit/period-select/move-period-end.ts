import { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { subMinutes } from 'date-fns';

/** Makes a period end at `end`, or on that day. If it would end before it starts, it keeps its length and starts earlier. */
export function movePeriodEnd(period: Period, end: Date): Period {
  if (period.isTimed) return TimedPeriod.fromDates(period.start <= end ? period.start : subMinutes(end, period.duration), end);
  const endDay = Day.fromLocalDate(end);
  const startDay = period.startDay.isLaterThan(endDay) ? Day.makeFutureDay(endDay, 1 - period.numOfDays()) : period.startDay;
  return AllDayPeriod.fromDays(startDay, endDay);
}
