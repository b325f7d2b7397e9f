import { inject, Injectable } from '@angular/core';
import { ClockService } from '@core/time/clock.service';
import type { Period } from '@core/time/period.api';

export interface PeriodText {
  /** "10:00 – 10:30" or "All day", and with the days of what lasts into the next one. */
  readonly times: string;
  /** "17 June 2026" */
  readonly date: string;
  /** "Wed, 17 Jun"; empty where the times have the days. */
  readonly day: string;
}

/** When a meeting is, in the user's language and the device's time zone. */
@Injectable({ providedIn: 'root' })
export class PeriodTextService {
  private readonly clock = inject(ClockService).here;

  of(period: Period): PeriodText {
    const { clock } = this;
    const days = clock.daysOf(period);
    const texts = { date: clock.longDate(...days), day: clock.dayInList(...days) };
    if (clock.isAllDay(period)) return { ...texts, times: $localize`:@@agenda-lib.list.calendar_event.all_day:All day` };
    return clock.isLong(period) ? { ...texts, day: '', times: clock.period(period) } : { ...texts, times: clock.times(period) };
  }
}
