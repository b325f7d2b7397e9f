import { inject } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import { TimezoneService } from '@core/time/timezone.service';
import type { EventSource } from '../frame/console-page';

/** Tells when something was booked: "Jun 17, 2026, 10:30 AM", by the event's clock. Needs an injection context. */
export function bookingDates(): (event: Pick<EventSource, 'timezone'>) => (instant: Date) => string {
  const language = inject(LocaleService).acceptLanguage();
  const deviceZone = inject(TimezoneService).local().olsonName;
  return ({ timezone }) => {
    const format = new Intl.DateTimeFormat(language, { dateStyle: 'medium', timeStyle: 'short', timeZone: timezone || deviceZone });
    return (instant) => format.format(instant);
  };
}
