import { tzOffset } from '@date-fns/tz/tzOffset';
import { DAY, MINUTE } from './time-units';

/**
 * The device's time zone when the page was loaded, as in "Europe/Berlin". Until the next load the page stays there, wherever the device goes, so
 * that what is typed is saved as it is shown. An object, so that tests can change it.
 */
export const home = { zone: deviceZone() };

/** Where the device is now. Some do not know it: their browsers name a zone that does not exist, and show times in UTC. */
export function deviceZone(): string {
  const zone = Intl.DateTimeFormat().resolvedOptions().timeZone;
  return Number.isNaN(tzOffset(zone, new Date())) ? 'UTC' : zone;
}

/** What clocks in a time zone show then, as the instant at which those in UTC do. Without a zone, they are at home. */
export function shownAt(instant: Date, zone = ''): number {
  return instant.getTime() + tzOffset(zone || home.zone, instant) * MINUTE;
}

/** The time of day that they show, in minutes since midnight. */
export function minuteAt(instant: Date, zone?: string): number {
  return Math.floor((shownAt(instant, zone) % DAY) / MINUTE);
}
