import { inject, Injectable } from '@angular/core';
import { addHours, addMinutes, roundToNearestMinutes, setHours, startOfHour, startOfMinute } from 'date-fns';
import { CurrentTimeFacade } from './current-time.facade';
import { Day } from './day.api';
import { AllDayPeriod, PeriodCollection } from './period.api';

const fullFive = { nearestTo: 5, roundingMethod: 'floor' } as const;

/** Until when the participants of a poll should have answered which of its periods suits them. */
@Injectable({ providedIn: 'root' })
export class DueDateSuggestionService {
  private readonly time = inject(CurrentTimeFacade);

  /** Leaves them 40 % of the time until the first period, which comes first in the collection; nobody has to answer at night. */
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
