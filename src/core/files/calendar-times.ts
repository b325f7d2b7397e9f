import { Day } from '../time/day.api';
import type { PeriodJson } from '../time/period.api';
import { contentLine } from './content-line';

/**
 * The lines of a calendar file that say when something takes place. Times are in UTC: every program shows them in its user's zone, and needs
 * no rules for summer time from us.
 */
export function calendarTimes(period: PeriodJson): readonly string[] {
  if ('start' in period) return [contentLine('DTSTART', utcTime(period.start)), contentLine('DTEND', utcTime(period.end))];
  const [first, last] = [Day.fromJson(period.startDay), Day.fromJson(period.endDay)];
  const date = (day: Day) => day.toString().replaceAll('-', '');
  return [contentLine('DTSTART;VALUE=DATE', date(first)), contentLine('DTEND;VALUE=DATE', date(last.nextDay()))];
}

/** As in "20260310T090000Z". */
export function utcTime(time: number): string {
  return new Date(time).toISOString().replace(/[-:]|\.\d+/g, '');
}
