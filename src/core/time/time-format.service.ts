import { inject, Injectable } from '@angular/core';
import { LocaleService } from '../locale/locale.service';
import type { Period } from './period.api';

/** Times of the day as the user's language writes them, by the device's clock: for another zone, `localizeDate` first. */
@Injectable({ providedIn: 'root' })
export class TimeFormatService {
  private readonly clock = new Intl.DateTimeFormat(inject(LocaleService).acceptLanguage(), { timeStyle: 'short' });

  /** Times carry a word such as "AM", and so need more room. */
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
