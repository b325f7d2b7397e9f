import { TZDateMini } from '@date-fns/tz';
import { transpose } from 'date-fns';
import { TimedPeriod } from './period.api';

/** For showing only: the date at which the device's clock shows what the clock shows in the time zone at that instant. */
export function localizeDate(instant: Date, zone: string): Date {
  return transpose(new TZDateMini(instant.getTime(), zone), Date);
}

export function localizePeriod({ start, end }: TimedPeriod, zone: string): TimedPeriod {
  return TimedPeriod.fromDates(localizeDate(start, zone), localizeDate(end, zone));
}
