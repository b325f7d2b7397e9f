import { inject, Injectable } from '@angular/core';
import { log } from '@core/log/logger';
import { NativeCalendarService } from '@core/phone-shell/native-calendar.service';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import type { AgendaCalendar, AgendaEntry } from './agenda-entry';
import { deviceCalendars, deviceEntries } from './device-entries';

/** The calendars of the phone. There are none in a browser, or if the user does not let the app read them. */
@Injectable({ providedIn: 'root' })
export class DeviceAgendaService {
  private readonly device = inject(NativeCalendarService);
  private readonly native = inject(NativeReadyService);

  calendars(): Promise<readonly AgendaCalendar[]> {
    return this.orNone(async () => deviceCalendars(await this.device.listCalendars(), this.native.platform));
  }

  entries(start: Date, end: Date): Promise<readonly AgendaEntry[]> {
    return this.orNone(async () => {
      const calendars = await this.device.listCalendars();
      return deviceEntries(await this.device.listEventsInRange(start, end), calendars, this.native.platform);
    });
  }

  private async orNone<T>(read: () => Promise<readonly T[]>): Promise<readonly T[]> {
    if (!this.native.isAvailable) return [];
    try {
      return await read();
    } catch (error) {
      log.warn('no device calendars:', error);
      return [];
    }
  }
}
