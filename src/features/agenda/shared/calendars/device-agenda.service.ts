import { inject, Injectable } from '@angular/core';
import { log } from '@core/log/logger';
import { NativeCalendarService } from '@core/phone-shell/native-calendar.service';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import type { AgendaCalendar, AgendaEntry } from './agenda-entry';
import { deviceCalendars, deviceEntries } from './device-entries';

/** The calendars of the phone. There are none in a browser, or if the user does not let the app read them. */
@Injectable({ providedIn: 'root' })
export class DeviceAgendaService {
  private readonly native = inject(NativeCalendarService);
  private readonly platform = inject(NativeReadyService).platform;

  calendars(): Promise<readonly AgendaCalendar[]> {
    return orNone(async () => deviceCalendars(await this.native.listCalendars(), this.platform));
  }

  entries(start: Date, end: Date): Promise<readonly AgendaEntry[]> {
    return orNone(async () => {
      const calendars = await this.native.listCalendars();
      return deviceEntries(await this.native.listEventsInRange(start, end), calendars, this.platform);
    });
  }
}

async function orNone<T>(read: () => Promise<readonly T[]>): Promise<readonly T[]> {
  try {
    return await read();
  } catch (error) {
    log.warn('no device calendars:', error);
    return [];
  }
}
