import { tzOffset } from '@date-fns/tz';
import { addMinutes } from 'date-fns';
import { TimedPeriod } from './period.api';

/** For display only: a shifted date whose local time on the device equals the time in `zone` at that instant. */
export function localizeDate(instant: Date, zone: string): Date {
  const there = addMinutes(instant, tzOffset(zone, instant));
  return new Date(there.getUTCFullYear(), there.getUTCMonth(), there.getUTCDate(), there.getUTCHours(), there.getUTCMinutes());
}

export function localizePeriod({ start, end }: TimedPeriod, zone: string): TimedPeriod {
  return TimedPeriod.fromDates(localizeDate(start, zone), localizeDate(end, zone));
}
