import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { TZDateMini } from '@date-fns/tz';
import { add, type Duration, set } from 'date-fns';

/** What the periods are of. Those of a session's format follow each other on one day, the others day by day. */
export type SuggestedTimeModel = 'MEETING_SPOT' | 'EVENT' | 'LECTURE_FORMAT';

/** The period that most likely follows the latest one. Days are those of the zone: the next one keeps the time when the clocks change. */
export function suggestPeriod(periods: readonly Period[], minDate: Date, model: SuggestedTimeModel, zone: string, now: Date): Period {
  const later = (instant: Date, by: Duration) => new Date(add(new TZDateMini(instant, zone), by).getTime());
  const moved = ({ start, end }: Period, by: Duration) => TimedPeriod.fromDates(later(start, by), later(end, by));
  const last = [...periods].sort((a, b) => a.start.getTime() - b.start.getTime()).at(-1);
  if (!last) {
    const at = (hours: number) =>
      new Date(set(new TZDateMini(minDate, zone), { hours, minutes: 0, seconds: 0, milliseconds: 0 }).getTime());
    if (model !== 'LECTURE_FORMAT') return TimedPeriod.fromDates(at(9), at(18));
    const first = TimedPeriod.fromDates(at(9), at(10));
    return first.start > now ? first : moved(first, { days: 1 }); // sessions are only offered at times ahead
  }
  if (!last.isTimed) return AllDayPeriod.fromDays(last.startDay.nextDay(), last.endDay.nextDay());
  return moved(last, model === 'LECTURE_FORMAT' ? { hours: 1 } : { days: 1 });
}
