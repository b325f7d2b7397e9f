import { inject, Injectable } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import type { Period } from '@core/time/period.api';
import { TimeFormatService } from '@core/time/time-format.service';

export interface PeriodText {
  /** "10:00 – 10:30", or "All day"; empty where the days contain the times. */
  readonly times: string;
  /** "17 June 2026" */
  readonly date: string;
  /** "Wed, Jun 17" */
  readonly day: string;
}

/** When a meeting is, in the user's language and the device's time zone. */
@Injectable({ providedIn: 'root' })
export class PeriodTextService {
  private readonly language = inject(LocaleService).acceptLanguage();
  private readonly clock = inject(TimeFormatService);
  private readonly long = this.format({ dateStyle: 'long' });
  private readonly short = this.format({ weekday: 'short', day: 'numeric', month: 'short' });
  private readonly withTime = this.format({ day: 'numeric', month: 'long', hour: 'numeric', minute: 'numeric' });

  of(period: Period): PeriodText {
    const { start, end, startDay, endDay, isTimed } = period;
    const [first, last] = [startDay.startDate(), endDay.startDate()];
    const days = { date: this.long.formatRange(first, last), day: this.short.formatRange(first, last) };
    if (!isTimed) return { ...days, times: $localize`:@@agenda-lib.list.calendar_event.all_day:All day` };
    // What ends in the night needs no second date.
    if (period.duration < 1440) {
      return { date: this.long.format(start), day: this.short.format(start), times: this.clock.formatTimes(period) };
    }
    return { ...days, times: this.withTime.formatRange(start, end) };
  }

  private format(options: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
    return new Intl.DateTimeFormat(this.language, options);
  }
}
