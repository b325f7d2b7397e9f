/*
 * Supplies sample entries for two phone calendars, dated relative to today. The dates are worked
 * out once, when the module loads, and don't move on afterwards.
 */
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import type { AgendaCalendar, AgendaEntry } from '@features/agenda/shared/calendars/agenda-entry';
import { at } from './events';

const work: AgendaCalendar = { calendarId: 'device:debug-work-id', name: 'Work' };
const birthdays: AgendaCalendar = { calendarId: 'device:debug-birthday-id', name: 'Birthdays' };

/**
 * The id is built from the title alone, so titles must differ across both calendars.
 */
function entry(calendar: AgendaCalendar, period: Period, title: string, location = '', description = ''): AgendaEntry {
  return { id: `debug-${title}`, calendar, title, location, description, period };
}

/**
 * The length comes first so that the rest can go to at unchanged: timed(90, 3, 1, 30) starts in
 * three days at 1:30 and ends 90 minutes later.
 */
function timed(minutes: number, ...start: Parameters<typeof at>): Period {
  return TimedPeriod.fromStartDate(new Date(at(...start)), minutes);
}

/** What the calendars of a phone hold. */
export const calendar: readonly AgendaEntry[] = [
  entry(work, timed(120, 0, 8, 15), 'Kerb plan', 'Hall 1', 'Bring the route maps'),
  entry(work, timed(30, 0, 12, 30), 'Lunch', 'Pier 2'),
  entry(work, timed(60, 0, 19, 30), 'Dinner with the haulers', 'Harbour Road 12', 'The table is for six'),
  entry(birthdays, AllDayPeriod.fromStartDate(new Date(at(1)), 1), 'Bea Tennant'),
  entry(work, timed(90, 3, 1, 30), 'Night delivery', 'Ring road'),
];
