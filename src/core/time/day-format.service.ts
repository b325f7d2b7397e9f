import { inject, Injectable } from '@angular/core';
import { LocaleService } from '../locale/locale.service';
import { Day } from './day.api';

/** Formats days in the user's language. */
@Injectable({ providedIn: 'root' })
export class DayFormatService {
  private readonly short = this.format({ day: 'numeric', month: 'short' });
  private readonly withWeekday = this.format({ weekday: 'long', day: 'numeric', month: 'short', year: 'numeric' });
  private readonly isEnglish = this.withWeekday.resolvedOptions().locale.startsWith('en');

  /** "Mar 11" */
  formatDayShort(day: Day): string {
    return this.short.format(day.startDate());
  }

  /** "Wednesday, 11 Mar 2026" */
  formatDayWithWeekday(day: Day): string {
    if (!this.isEnglish) return this.withWeekday.format(day.startDate());
    // Of our languages, only English would put the month before the day.
    const parts = Object.fromEntries(this.withWeekday.formatToParts(day.startDate()).map(({ type, value }) => [type, value]));
    return `${parts['weekday']}, ${parts['day']} ${parts['month']} ${parts['year']}`;
  }

  private format(options: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
    return new Intl.DateTimeFormat(inject(LocaleService).acceptLanguage(), options);
  }
}
