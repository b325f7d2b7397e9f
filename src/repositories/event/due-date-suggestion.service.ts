import { inject, Injectable } from '@angular/core';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day } from '@core/time/day.api';
import type { Period, PeriodCollection } from '@core/time/period.api';
import { roundDown } from '@core/time/rounding';
import { addHours, addMinutes, max, min } from 'date-fns';
import { earliestMoment, latestDueDate } from './meeting-rules';

/** Suggests the deadline by which participants should vote on the proposed periods of a poll. */
@Injectable({ providedIn: 'root' })
export class DueDateSuggestionService {
  private readonly time = inject(CurrentTimeFacade);

  /** Allows 40 % of the time until the collection's first period, and avoids deadlines at night. Never one that a poll cannot have. */
  suggest({ periods }: PeriodCollection, now = this.time.now): Date {
    const [first] = periods;
    if (!first) throw new Error('a poll needs periods');
    return max([earliestMoment(now), min([pleasant(first, now), latestDueDate(periods, now)!])]);
  }
}

function pleasant({ isTimed, start }: Period, now: Date): Date {
  // Any time today will do.
  if (!isTimed && start <= now) return addMinutes(roundDown(addHours(now, 2), 5), 5);

  const begin = addMinutes(roundDown(now, 1), 1);
  const due = new Date(begin.getTime() + 0.4 * (start.getTime() - begin.getTime()));
  if (start <= addMinutes(begin, 10)) return roundDown(due, 1);
  if (start < addHours(begin, 12)) return roundDown(due, 5);

  const hour = addHours(roundDown(due, 60), 1);
  const morning = Day.fromDate(hour).instantAt(7 * 60);
  return hour < morning && morning < start ? morning : hour;
}
