import { inject, Injectable } from '@angular/core';
import { addHours, addMinutes, setHours, startOfMinute } from 'date-fns';
import { CurrentTimeFacade } from './current-time.facade';
import { Day } from './day.api';
import { AllDayPeriod, PeriodCollection } from './period.api';
import { HOUR, MINUTE } from './time-units';

/** Until when the participants of a poll should have answered which of its periods suits them. */
@Injectable({ providedIn: 'root' })
export class DueDateSuggestionService {
  private readonly time = inject(CurrentTimeFacade);

  /** Leaves them 40 % of the time until the first period, which comes first in the collection; nobody has to answer at night. */
  suggest({ periods }: PeriodCollection, now = this.time.now): Date {
    const [first] = periods;
    if (!first) throw new Error('a poll needs periods');
    if (first.equals(AllDayPeriod.fromDays(Day.fromLocalDate(now)))) return addMinutes(fiveMinutes(addHours(now, 2)), 5);

    const begin = nextMultiple(now, MINUTE);
    const { start } = first;
    if (start < begin) return startOfMinute(start);

    const due = new Date(begin.getTime() + 0.4 * (start.getTime() - begin.getTime()));
    if (start <= addMinutes(begin, 10)) return startOfMinute(due);
    if (start < addHours(begin, 12)) return fiveMinutes(due);

    const hour = nextMultiple(due, HOUR);
    const morning = setHours(hour, 7);
    return hour < morning && morning < start ? morning : hour;
  }
}

/** Back to the last full five minutes. */
function fiveMinutes(date: Date): Date {
  return addMinutes(startOfMinute(date), -(date.getMinutes() % 5));
}

/** The next full minute or hour, also from one that is full. */
function nextMultiple(date: Date, length: number): Date {
  return new Date((Math.floor(date.getTime() / length) + 1) * length);
}
