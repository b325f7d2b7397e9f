/*
 * Puts the distance between an instant and a reference date into words, in the largest unit that
 * fits at least once.
 */
import type { ReferenceDate } from './reference-date';
import { DAY, HOUR, MINUTE, SECOND } from './time-units';

/**
 * Largest first, because the loop takes the first unit that fits.
 */
const units = [
  ['year', 365 * DAY],
  ['month', 30 * DAY],
  ['week', 7 * DAY],
  ['day', DAY],
  ['hour', HOUR],
  ['minute', MINUTE],
  ['second', SECOND],
] as const;

/** The age of something in words, as in "5 minutes ago". */
export function timeAgo(instant: Date, { now }: ReferenceDate, language: string): string {
  const age = now.getTime() - instant.getTime();
  for (const [unit, length] of units) {
    // The limit of 29 seconds matters only for the last unit. 119 seconds are 1.98 minutes,
    // rounded down to 1.
    if (age >= Math.max(length, 29 * SECOND)) return new Intl.RelativeTimeFormat(language).format(-Math.floor(age / length), unit);
  }
  // Younger ages end here, and so do instants after the reference date, whose age is negative.
  return $localize`:@@time_lib.time_ago.just_now:Just now`;
}
