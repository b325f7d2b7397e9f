import { TZDateMini, tzOffset } from '@date-fns/tz';
import { addMinutes } from 'date-fns';
import { TimedPeriod } from './period.api';

/**
 * For pickers and tables, which know no time zones: a shifted date whose local time on the device equals the time in `zone` at that instant.
 * Texts come from a `Clock` and the instant itself.
 */
export function wallTime(instant: Date, zone: string): Date {
  const there = addMinutes(instant, tzOffset(zone, instant));
  return new Date(there.getUTCFullYear(), there.getUTCMonth(), there.getUTCDate(), there.getUTCHours(), there.getUTCMinutes());
}

export function wallPeriod({ start, end }: TimedPeriod, zone: string): TimedPeriod {
  return TimedPeriod.fromDates(wallTime(start, zone), wallTime(end, zone));
}

/** The instant that the user has entered with these two fields, when they mean the clock in `zone`. */
export function instantIn(zone: string, day: Date, time: Date): Date {
  const clock = [day.getFullYear(), day.getMonth(), day.getDate(), time.getHours(), time.getMinutes()] as const;
  return new Date(new TZDateMini(...clock, zone).getTime());
}
