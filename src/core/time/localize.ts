import { tzOffset } from '@date-fns/tz';
import { addMinutes } from 'date-fns';
import { TimedPeriod } from './period.api';

/** For showing only: the date at which the device's clock shows what the clock shows in the time zone at that instant. */
export function localizeDate(instant: Date, zone: string): Date {
  const there = addMinutes(instant, tzOffset(zone, instant));
  return new Date(there.getUTCFullYear(), there.getUTCMonth(), there.getUTCDate(), there.getUTCHours(), there.getUTCMinutes());
}

export function localizePeriod({ start, end }: TimedPeriod, zone: string): TimedPeriod {
  return TimedPeriod.fromDates(localizeDate(start, zone), localizeDate(end, zone));
}
