import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { TZDateMini } from '@date-fns/tz';
import { add, type Duration, set } from 'date-fns';

/** What the periods are of. Those of a session's format follow each other on one day, the others day by day. */
export type SuggestedTimeModel = 'MEETING_SPOT' | 'EVENT' | 'LECTURE_FORMAT';

/** The period that most likely follows the latest one. Days are those of the zone: the next one keeps the time when the clocks change. */
export function suggestPeriod(periods: readonly Period[], minDate: Date, model: SuggestedTimeModel, zone: string): Period {
  const later = (instant: Date, by: Duration) => new Date(add(new TZDateMini(instant, zone), by).getTime());
  const last = [...periods].sort((a, b) => a.start.getTime() - b.start.getTime()).at(-1);
  if (!last) {
    const at = (hours: number) =>
      new Date(set(new TZDateMini(minDate, zone), { hours, minutes: 0, seconds: 0, milliseconds: 0 }).getTime());
    return TimedPeriod.fromDates(at(9), at(model === 'LECTURE_FORMAT' ? 10 : 18));
  }
  if (!last.isTimed) return AllDayPeriod.fromDays(last.startDay.nextDay(), last.endDay.nextDay());
  const step = model === 'LECTURE_FORMAT' ? { hours: 1 } : { days: 1 };
  return TimedPeriod.fromDates(later(last.start, step), later(last.end, step));
}
