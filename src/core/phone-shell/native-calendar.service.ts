/*
 * Reads the phone's calendars through the shell's plugin, one call at a time. Both public methods
 * go through inTurn(), which chains each call to the idle promise of the one before.
 */
import { inject, Injectable } from '@angular/core';
import { log } from '../log/logger';
import type { CalendarPlugin, DeviceCalendar, DeviceCalendarEntry, IosCalendarEntry } from './calendar-plugin';
import { NativeReadyService } from './native-ready.service';

/** The phone's own calendars, for the agenda. Rejects outside of the shell. */
@Injectable({ providedIn: 'root' })
export class NativeCalendarService {
  private readonly native = inject(NativeReadyService);
  /** Resolves when the last call has ended, successfully or not. */
  private idle: Promise<unknown> = Promise.resolve();

  listCalendars(): Promise<readonly DeviceCalendar[]> {
    return this.inTurn((calendar) => calendar.listCalendars());
  }

  async listEventsInRange(start: Date, end: Date): Promise<readonly DeviceCalendarEntry[]> {
    return this.valid(await this.inTurn((calendar) => calendar.listEventsInRange(start, end)));
  }

  private inTurn<T>(call: (calendar: CalendarPlugin) => Promise<T>): Promise<T> {
    const result = this.idle.then(async () => call((await this.native.shell()).calendar));
    // Set before anything is awaited, so a call made right afterwards queues behind this one.
    // allSettled does not reject, so a failed call cannot block the next, while its caller still
    // gets the error from result.
    this.idle = Promise.allSettled([result]);
    return result;
  }

  /** iOS has entries without times. */
  private valid(entries: readonly DeviceCalendarEntry[]): readonly DeviceCalendarEntry[] {
    // Android entries carry dtstart and dtend instead, so the filter below would drop them all.
    if (this.native.platform !== 'ios') return entries;
    return (entries as readonly IosCalendarEntry[]).filter(({ id, startDate, endDate }) => {
      if (!startDate || !endDate) log.warn('invalid device calendar entry:', id);
      return startDate && endDate;
    });
  }
}
