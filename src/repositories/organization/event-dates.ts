import { max, subMilliseconds } from 'date-fns';
import { OrganizationModel } from './organization.service';

type Event = Pick<OrganizationModel, 'occurs' | 'timezone'>;

/** Formats the days of an event in its time zone; all-day periods do not depend on a zone. */
export function eventDateFormat({ occurs, timezone }: Event, locale: string, options: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
  const timeZone = (occurs.periods.every(({ isTimed }) => isTimed) && timezone) || undefined;
  return new Intl.DateTimeFormat(locale, { ...options, timeZone });
}

/** "May 12 – 14, 2026" */
export function eventDates(event: Event, locale: string): string | undefined {
  const { occurs } = event;
  if (occurs.isEmpty()) return undefined;
  // An event that ends at midnight does not include the next day.
  const end = max([occurs.start, subMilliseconds(occurs.end, 1)]);
  return eventDateFormat(event, locale, { dateStyle: 'long' }).formatRange(occurs.start, end);
}
