import { InjectionToken } from '@angular/core';
import { type Period, TimedPeriod } from '@core/time/period.api';
import { roundDown } from '@core/time/rounding';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import { outsideOf } from '@repositories/organization/event-days';
import type { EventSource } from '../../frame/console-page';

/** When the session takes place that was created last, for each event. */
export const LAST_PERIODS = new InjectionToken('LastPeriods', { providedIn: 'root', factory: () => new Map<string, Period>() });

/**
 * What a new session begins with: the time after the one that was created last, else after the programme's first session on a day
 * of the event. One without dates goes on for years, so there it is not before the sessions that are still to come, nor in the past.
 */
export function firstPeriod(
  event: Pick<EventSource, 'occurs' | 'timezone'>,
  sessions: readonly Pick<LectureModel, 'period'>[],
  last: Period | undefined,
  now: Date,
): TimedPeriod {
  const { occurs } = event;
  const isOutside = outsideOf(event);
  const programme = sessions.filter(({ period }) => !isOutside(period.start));
  const first = programme[0]?.period.end;
  const next = occurs.isEmpty() && first && first < now ? programme.filter(({ period }) => period.start > now).at(-1)?.period.end : first;
  const start = last?.end ?? next ?? occurs.periods[0]?.start ?? roundDown(now, 1);
  return TimedPeriod.fromStartDate(start, (last ?? programme.at(-1)?.period)?.duration ?? 60);
}
