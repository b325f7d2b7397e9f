import { inject, Injectable } from '@angular/core';
import { LocaleService } from '../locale/locale.service';
import type { Period } from './period.api';

/** Formats times of day in the user's language and the device's time zone. For another zone, call `localizeDate` first. */
@Injectable({ providedIn: 'root' })
export class TimeFormatService {
  private readonly clock = new Intl.DateTimeFormat(inject(LocaleService).acceptLanguage(), { timeStyle: 'short' });

  /** Times include a word such as "AM", and so need more space. */
  readonly hasDayPeriod = !!this.clock.resolvedOptions().hour12;

  /** "10:45 AM" */
  formatTime(time: Date): string {
    return this.clock.format(time);
  }

  /** "10:00 – 10:45 AM"; never with a date, also when it ends on the next day. */
  formatTimes({ start, end }: Period): string {
    const isSameDay = start.toDateString() === end.toDateString();
    return isSameDay ? this.clock.formatRange(start, end) : `${this.formatTime(start)} – ${this.formatTime(end)}`;
  }
}
