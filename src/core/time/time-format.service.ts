import { inject, Injectable } from '@angular/core';
import { differenceInCalendarDays, isSameYear } from 'date-fns';
import { LocaleService } from '../locale/locale.service';
import type { Period } from './period.api';
import type { ReferenceDate } from './reference-date';

/** How many texts are kept. */
const CACHE_SIZE = 1000;

/** Formats times of day in the user's language and the device's time zone. For another zone, call `localizeDate` first. */
@Injectable({ providedIn: 'root' })
export class TimeFormatService {
  private readonly language = inject(LocaleService).acceptLanguage();
  private readonly clock = this.format({ timeStyle: 'short' });
  private readonly weekday = this.format({ weekday: 'short' });
  private readonly day = this.format({ day: 'numeric', month: 'short' });
  private readonly date = this.format({ dateStyle: 'short' });
  /** Texts of `formatTimes` by their minutes of the day. Browsers take up to 0.4 ms to format a range, and lists have many equal ones. */
  private readonly ranges = new Map<number, string>();

  /** Times include a word such as "AM", and so need more space. */
  readonly hasDayPeriod = !!this.clock.resolvedOptions().hour12;

  /** "10:45 AM" */
  formatTime(time: Date): string {
    return this.clock.format(time);
  }

  /** "10:00 – 10:45 AM"; never with a date, also when it ends on the next day. */
  formatTimes({ start, end }: Period): string {
    if (start.toDateString() !== end.toDateString()) return `${this.formatTime(start)} – ${this.formatTime(end)}`;
    const key = minuteOfDay(start) * 1440 + minuteOfDay(end);
    let text = this.ranges.get(key);
    if (text === undefined) {
      if (this.ranges.size >= CACHE_SIZE) this.ranges.clear();
      text = this.clock.formatRange(start, end);
      this.ranges.set(key, text);
    }
    return text;
  }

  /** Briefly, when something has happened: "10:45 AM", in the six days before "Tue", else "Mar 11", and "3/11/25" in another year. */
  formatPast(time: Date, { now }: ReferenceDate): string {
    const age = differenceInCalendarDays(now, time);
    if (age <= 0) return this.formatTime(time);
    if (age < 7) return this.weekday.format(time);
    return (isSameYear(time, now) ? this.day : this.date).format(time);
  }

  private format(options: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
    return new Intl.DateTimeFormat(this.language, options);
  }
}

function minuteOfDay(time: Date): number {
  return time.getHours() * 60 + time.getMinutes();
}
