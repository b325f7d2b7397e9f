import { inject, Injectable } from '@angular/core';
import { LocaleService } from '../locale/locale.service';
import { Clock } from './clock';
import type { Day } from './day.api';
import { TimezoneService } from './timezone.service';

/** The clocks for the user's language: an event has its own, all else the device's. */
@Injectable({ providedIn: 'root' })
export class ClockService {
  /** The device's. */
  readonly here = new Clock(inject(TimezoneService).local().olsonName, inject(LocaleService).acceptLanguage());

  /** That of an event, or the device's if it has no time zone. */
  of(event: { readonly timezone?: string } | undefined): Clock {
    return event?.timezone ? this.here.in(event.timezone) : this.here;
  }

  /** A text with times of a clock, followed by its zone if the device shows other times on that day: "2:00 – 2:30 PM (GMT+2)" */
  named(text: string, clock: Clock, time: Day | Date): string {
    const zone = clock.zoneUnlike(this.here, time);
    return zone ? `${text} (${zone})` : text;
  }

  /** Over a day's times: "Wednesday, 17 Jun 2026 (GMT+2)" */
  heading(day: Day, clock: Clock): string {
    return this.named(clock.day(day), clock, day);
  }
}
