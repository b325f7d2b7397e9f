import type { AndroidCalendarEntry, DeviceCalendar, DeviceCalendarEntry, IosCalendarEntry } from '@core/phone-shell/calendar-plugin';
import type { DevicePlatform } from '@core/phone-shell/phone-shell';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { SECOND } from '@core/time/time-units';
import { addSeconds } from 'date-fns';
import type { AgendaCalendar, AgendaEntry } from './agenda-entry';

/** Android lists these among the calendars, but they hold no appointments. */
const withoutAppointments = ['Contacts', 'Week Numbers'];

/** The entries of iOS name their calendar, those of Android have its id. */
export function deviceCalendars(calendars: readonly DeviceCalendar[], platform: DevicePlatform): readonly AgendaCalendar[] {
  if (platform === 'ios') return [...new Set(calendars.map(({ name }) => name))].map((name) => deviceCalendar(name, name));
  return calendars.filter(({ name }) => !withoutAppointments.includes(name)).map(({ id, name }) => deviceCalendar(id, name));
}

export function deviceEntries(
  entries: readonly DeviceCalendarEntry[],
  calendars: readonly DeviceCalendar[],
  platform: DevicePlatform,
): readonly AgendaEntry[] {
  if (platform === 'ios') return (entries as readonly IosCalendarEntry[]).map(iosEntry);
  const names = new Map(calendars.map(({ id, name }) => [`${id}`, name]));
  return (entries as readonly AndroidCalendarEntry[])
    .map((entry) => androidEntry(entry, names.get(`${entry.calendar_id}`) ?? 'unnamed'))
    .filter(({ calendar }) => !withoutAppointments.includes(calendar.name));
}

function deviceCalendar(deviceId: string, name: string): AgendaCalendar {
  return { calendarId: `device:${deviceId}`, name };
}

function iosEntry({ id, calendar, title, message, location, startDate, endDate }: IosCalendarEntry): AgendaEntry {
  return {
    ...{ id, calendar: deviceCalendar(calendar, calendar) },
    ...{ title: title ?? '', description: message ?? '', location: location ?? '' },
    period: iosPeriod(iosDate(startDate), iosDate(endDate)),
  };
}

function iosPeriod(start: Date, end: Date): Period {
  const days = AllDayPeriod.fromDates(start, end);
  const isWholeDays = +days.start === +start && +days.end <= +end + SECOND; // some end at 23:59:59
  return isWholeDays ? days : TimedPeriod.fromDates(start, end);
}

/** Local time, as in "2021-05-06 14:30:00" or, by the device's settings, "2021-05-06 02:30:00 p.m." */
function iosDate(text = ''): Date {
  if (!text) return new Date(0);
  const [, year, month, day, hour, minute, second, half] = /^(\d+)-(\d+)-(\d+)\s+(\d+):(\d+):(\d+)\s*([ap])?/i.exec(text) ?? [];
  if (!year) return new Date(text);
  const hours = half ? (Number(hour) % 12) + (half.toLowerCase() === 'p' ? 12 : 0) : Number(hour);
  return addSeconds(new Day(Number(year), Number(month) - 1, Number(day)).instantAt(60 * hours + Number(minute)), Number(second));
}

function androidEntry(
  { id, calendar_id, title, eventLocation, dtstart, dtend, allDay }: AndroidCalendarEntry,
  calendar: string,
): AgendaEntry {
  const [start, end] = [new Date(dtstart ?? 0), new Date(dtend ?? dtstart ?? 0)];
  return {
    ...{ id: `${id}`, calendar: deviceCalendar(`${calendar_id}`, calendar) },
    ...{ title: title ?? '', description: '', location: eventLocation ?? '' },
    // Whole days are sent from midnight to midnight of universal time.
    period: allDay ? AllDayPeriod.fromDays(utcDay(start), utcDay(end).previousDay()) : TimedPeriod.fromDates(start, end),
  };
}

function utcDay(date: Date): Day {
  return new Day(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate());
}
