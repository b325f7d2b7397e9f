import type { Period } from '@core/time/period.api';

/** A calendar that has something to do with the user's time. */
export interface AgendaCalendar {
  readonly calendarId: string;
  readonly name: string;
}

/** The meetings and sessions of this app. */
export const ownCalendar: AgendaCalendar = {
  calendarId: 'own',
  name: $localize`:@@settings_lib.settings.permission_prefs.own_calendar:My meetings and sessions`,
};

/** Those of the phone's calendars are private: their texts never leave the device, and are not logged. */
export interface AgendaEntry {
  readonly id: string;
  /** Set in the own calendar. */
  readonly eventId?: string;
  readonly calendar: AgendaCalendar;
  readonly title: string;
  readonly description: string;
  readonly location: string;
  readonly period: Period;
}

/** All of the own entries, and of the others one for each appointment: calendars often hold copies of each other's. */
export function mergeEntries(own: readonly AgendaEntry[], others: readonly AgendaEntry[]): readonly AgendaEntry[] {
  const known = new Set(own.map(appointment));
  const merged = [...own];
  for (const entry of others) {
    const key = appointment(entry);
    if (known.has(key)) continue;
    known.add(key);
    merged.push(entry);
  }
  return merged;
}

function appointment({ title, period: { start, end } }: AgendaEntry): string {
  return [start.getTime(), end.getTime(), title.trim().toLowerCase()].join();
}
