import { inject, Injectable } from '@angular/core';
import { addHours, addMinutes, roundToNearestMinutes, setHours, startOfHour, startOfMinute } from 'date-fns';
import { CurrentTimeFacade } from './current-time.facade';
import { Day } from './day.api';
import { AllDayPeriod, PeriodCollection } from './period.api';

const fullFive = { nearestTo: 5, roundingMethod: 'floor' } as const;

/** Suggests the deadline by which participants should vote on the proposed periods of a poll. */
@Injectable({ providedIn: 'root' })
export class DueDateSuggestionService {
  private readonly time = inject(CurrentTimeFacade);

  /** Allows 40 % of the time until the collection's first period, and avoids deadlines at night. */
  suggest({ periods }: PeriodCollection, now = this.time.now): Date {
    const [first] = periods;
    if (!first) throw new Error('a poll needs periods');
    if (first.equals(AllDayPeriod.fromDays(Day.fromLocalDate(now))))
      return addMinutes(roundToNearestMinutes(addHours(now, 2), fullFive), 5);

    const begin = addMinutes(startOfMinute(now), 1);
    const { start } = first;
    if (start < begin) return startOfMinute(start);

    const due = new Date(begin.getTime() + 0.4 * (start.getTime() - begin.getTime()));
    if (start <= addMinutes(begin, 10)) return startOfMinute(due);
    if (start < addHours(begin, 12)) return roundToNearestMinutes(due, fullFive);

    const hour = addHours(startOfHour(due), 1);
    const morning = setHours(hour, 7);
    return hour < morning && morning < start ? morning : hour;
  }
}
