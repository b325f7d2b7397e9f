/*
 * Builds its formats once, when the service is created, and writes each day from its start. Long
 * dates pass through a step that puts the day before the month in English, while other languages
 * keep their own order.
 */
import { inject, Injectable } from '@angular/core';
import { LocaleService } from '../locale/locale.service';
import { Day } from './day.api';

/** Formats days in the user's language. */
@Injectable({ providedIn: 'root' })
export class DayFormatService {
  private readonly short = this.format({ day: 'numeric', month: 'short' });
  private readonly withWeekday = this.format({ weekday: 'long', day: 'numeric', month: 'short', year: 'numeric' });
  private readonly ofThisYear = this.format({ weekday: 'long', day: 'numeric', month: 'long' });
  private readonly ofOtherYears = this.format({ weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' });
  private readonly relative = new Intl.RelativeTimeFormat(inject(LocaleService).acceptLanguage(), { numeric: 'auto' });
  /**
   * Reads the locale that the format really uses, so `withWeekday` has to be initialised before
   * it.
   */
  private readonly isEnglish = this.withWeekday.resolvedOptions().locale.startsWith('en');

  /** "Mar 11" */
  formatDayShort(day: Day): string {
    // Skips `dayFirst`, so English keeps the order of its locale here.
    return this.short.format(day.startDate());
  }

  /** "Wednesday, 11 Mar 2026" */
  formatDayWithWeekday(day: Day): string {
    return this.dayFirst(this.withWeekday, day);
  }

  /** "Today", "Yesterday", "Wednesday, 11 March" and, of another year, "Tuesday, 11 March 2025" */
  formatPastDay(day: Day, today: Day): string {
    const days = day.daysSince(today);
    // Yesterday gives -1, for which `numeric: 'auto'` writes a word instead of "1 day ago".
    // Tomorrow, 1, gets a date.
    if (days === 0 || days === -1) return capitalize(this.relative.format(days, 'day'));
    return capitalize(this.dayFirst(day.year === today.year ? this.ofThisYear : this.ofOtherYears, day));
  }

  /** Of our languages, only English would put the month before the day. */
  private dayFirst(format: Intl.DateTimeFormat, day: Day): string {
    if (!this.isEnglish) return format.format(day.startDate());
    // Literals all fall under one key that is not read, so the commas and spaces come from the
    // next line.
    const parts = Object.fromEntries(format.formatToParts(day.startDate()).map(({ type, value }) => [type, value]));
    // Formats without a year leave `undefined` here, which the filter drops to avoid a trailing
    // space.
    return [`${parts['weekday']},`, parts['day'], parts['month'], parts['year']].filter(Boolean).join(' ');
  }

  private format(options: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
    // `inject` works here only because field initialisers call this method; a later call would
    // throw.
    return new Intl.DateTimeFormat(inject(LocaleService).acceptLanguage(), options);
  }
}

function capitalize(text: string): string {
  return text.charAt(0).toUpperCase() + text.slice(1);
}
