import type { Clock } from '@core/time/clock';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { addMinutes } from 'date-fns';

/** What the periods are of. Those of a session's format follow each other on one day, the others day by day. */
export type SuggestedTimeModel = 'MEETING_SPOT' | 'EVENT' | 'LECTURE_FORMAT';

/** The period that most likely follows the latest one. Days are those of the clock: the next one keeps the time when the clocks change. */
export function suggestPeriod(periods: readonly Period[], minDate: Date, model: SuggestedTimeModel, clock: Clock, now: Date): Period {
  const nextDay = (it: Date) => clock.instantAt(clock.dayOf(it).nextDay(), clock.minute(it));
  const onNextDay = ({ start, end }: Period) => TimedPeriod.fromDates(nextDay(start), nextDay(end));
  const last = [...periods].sort((a, b) => a.start.getTime() - b.start.getTime()).at(-1);
  if (!last) {
    const at = (hour: number) => clock.instantAt(clock.dayOf(minDate), 60 * hour);
    if (model !== 'LECTURE_FORMAT') return TimedPeriod.fromDates(at(9), at(18));
    const first = TimedPeriod.fromDates(at(9), at(10));
    return first.start > now ? first : onNextDay(first); // sessions are only offered at times ahead
  }
  if (!last.isTimed) return AllDayPeriod.fromDays(last.startDay.nextDay(), last.endDay.nextDay());
  return model === 'LECTURE_FORMAT' ? TimedPeriod.fromDates(addMinutes(last.start, 60), addMinutes(last.end, 60)) : onNextDay(last);
}
