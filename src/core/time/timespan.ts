/*
 * Splits a length of time into whole days, hours, minutes and seconds, and shows them as digits or
 * in words. All formats cut their part out of the same list, so its order from day to second
 * matters. What is left below a second is dropped.
 */
import { type EnumValue, stringEnum } from '../values/string-enum';
import { DAY, HOUR, MINUTE, SECOND } from './time-units';

export const TimespanFormat = stringEnum('TimespanFormat', ['MM_SS', 'HH_MM_SS', 'DD_HH_MM_SS', 'DAYS_HOURS_MINUTES']);
export type TimespanFormat = EnumValue<typeof TimespanFormat>;

/**
 * A length of time, given in milliseconds: "01:02:05", or "1 hour 2 minutes" in the user's language.
 * Units that the format lacks are dropped: without hours, 01:02:05 shows as "02:05".
 */
export function formatTimespan(duration: number, format: TimespanFormat, language: string): string {
  // Rounding down would otherwise turn -1 second into "-1:-1".
  const time = Math.max(0, duration);
  const units = [
    ['day', Math.floor(time / DAY)],
    ['hour', Math.floor((time % DAY) / HOUR)],
    ['minute', Math.floor((time % HOUR) / MINUTE)],
    ['second', Math.floor((time % MINUTE) / SECOND)],
  ] as const;
  // Two digits at least: 5 becomes "05", while 100 days stay "100".
  const clock = units.map(([, count]) => String(count).padStart(2, '0'));

  switch (format) {
    case TimespanFormat.MM_SS:
      return clock.slice(2).join(':');
    case TimespanFormat.HH_MM_SS:
      return clock.slice(1).join(':');
    case TimespanFormat.DD_HH_MM_SS:
      return clock.join(':');
    case TimespanFormat.DAYS_HOURS_MINUTES:
      // The seconds go first, then the units that are zero. Less than a minute therefore gives an
      // empty text.
      return units
        .slice(0, 3)
        .filter(([, count]) => count > 0)
        .map(([unit, count]) => new Intl.NumberFormat(language, { style: 'unit', unit, unitDisplay: 'long' }).format(count))
        .join(' ');
  }
}
