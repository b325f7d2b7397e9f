import { inject, Injectable } from '@angular/core';
import { ClockService } from '@core/time/clock.service';
import type { Period } from '@core/time/period.api';

export interface PeriodText {
  /** "10:00 – 10:30", or "All day"; empty where the days contain the times. */
  readonly times: string;
  /** "17 June 2026" */
  readonly date: string;
  /** "Wed, 17 Jun" */
  readonly day: string;
}

/** When a meeting is, in the user's language and the device's time zone. */
@Injectable({ providedIn: 'root' })
export class PeriodTextService {
  private readonly clock = inject(ClockService).here;

  of(period: Period): PeriodText {
    const { startDay, endDay, isTimed } = period;
    // What ends in the night needs no second date.
    const isShort = isTimed && period.duration < 1440;
    const last = isShort ? startDay : endDay;
    const days = { date: this.clock.longDate(startDay, last), day: this.clock.dayInList(startDay, last) };
    if (!isTimed) return { ...days, times: $localize`:@@agenda-lib.list.calendar_event.all_day:All day` };
    return { ...days, times: isShort ? this.clock.times(period) : this.clock.period(period) };
  }
}
