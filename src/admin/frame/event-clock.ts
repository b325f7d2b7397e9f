/*
 * Formats instants and finds the limits of days in the time zone of an event instead of that of
 * the device. Callers get a factory from eventClocks while they are in an injection context and
 * can use it later for one event after another. A clock builds its formatters once and reuses them
 * for its texts.
 */
import { inject } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import { MINUTE } from '@core/time/time-units';
import { TimezoneService } from '@core/time/timezone.service';
import { TZDateMini, tzOffset } from '@date-fns/tz';
import { addDays, startOfDay } from 'date-fns';
import type { EventSource } from './console-page';

/** Tells days and times by the clock of an event, in the user's language. */
export class EventClock {
  private readonly days: Intl.DateTimeFormat;
  private readonly times: Intl.DateTimeFormat;
  private readonly datesAndTimes: Intl.DateTimeFormat;

  constructor(
    private readonly timeZone: string,
    language: string,
  ) {
    this.days = new Intl.DateTimeFormat(language, { weekday: 'short', day: 'numeric', month: 'short', year: 'numeric', timeZone });
    this.times = new Intl.DateTimeFormat(language, { timeStyle: 'short', timeZone });
    this.datesAndTimes = new Intl.DateTimeFormat(language, { dateStyle: 'medium', timeStyle: 'short', timeZone });
  }

  /** "Wed, Jun 17, 2026" */
  day(instant: Date): string {
    return this.days.format(instant);
  }

  /** "10:30 AM" */
  time(instant: Date): string {
    return this.times.format(instant);
  }

  /** "Jun 17, 2026, 10:30 AM" */
  dateAndTime(instant: Date): string {
    return this.datesAndTimes.format(instant);
  }

  /** Minutes since midnight. */
  minute(instant: Date): number {
    // The zone's offset at this very instant, in minutes, is added before the remainder is taken.
    // 08:30 UTC at an offset of +120 gives 510 + 120 = 630, which is 10:30. Seconds remain as a
    // fraction.
    return (instant.getTime() / MINUTE + tzOffset(this.timeZone, instant)) % 1440;
  }

  /** In milliseconds, the midnights between which the day lies. */
  boundsOfDay(instant: Date): readonly [start: number, end: number] {
    // The zoned date makes startOfDay and addDays count in the event's zone. A day on which the
    // clocks change thus gets its 23 or 25 hours, where adding 24 hours would miss the next
    // midnight.
    const start = startOfDay(new TZDateMini(instant, this.timeZone));
    return [start.getTime(), addDays(start, 1).getTime()];
  }
}

/** Needs an injection context. */
export function eventClocks(): (event: Pick<EventSource, 'timezone'>) => EventClock {
  const language = inject(LocaleService).acceptLanguage();
  const deviceZone = inject(TimezoneService).local().olsonName;
  // An event without a timezone is told by the clock of the device.
  return ({ timezone }) => new EventClock(timezone || deviceZone, language);
}
