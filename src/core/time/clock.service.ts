import { inject, Injectable } from '@angular/core';
import { LocaleService } from '../locale/locale.service';
import { Clock } from './clock';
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
}
