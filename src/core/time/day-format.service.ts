import { inject, Injectable } from '@angular/core';
import { LocaleService } from '../locale/locale.service';
import { Day } from './day.api';

/** Formats days in the user's language. */
@Injectable({ providedIn: 'root' })
export class DayFormatService {
  private readonly short = this.format({ day: 'numeric', month: 'short' });
  private readonly withWeekday = this.format({ weekday: 'long', day: 'numeric', month: 'short', year: 'numeric' });

  /** "Mar 11" */
  formatDayShort(day: Day): string {
    return this.short.format(day.startDate());
  }

  /** "Wednesday, Mar 11, 2026" */
  formatDayWithWeekday(day: Day): string {
    return this.withWeekday.format(day.startDate());
  }

  private format(options: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
    return new Intl.DateTimeFormat(inject(LocaleService).acceptLanguage(), options);
  }
}
