import { MINUTE } from './time-units';

/**
 * The last full number of minutes on the device's clock, as in 10:30 for 30 minutes. Unlike the functions of date-fns, which set the fields of a
 * date, it does not fall back by an hour in the second run of one that comes twice.
 */
export function roundDown(instant: Date, minutes: number): Date {
  return round(instant, minutes, Math.floor);
}

/** The next full number of minutes, if it is not one already. */
export function roundUp(instant: Date, minutes: number): Date {
  return round(instant, minutes, Math.ceil);
}

function round(instant: Date, minutes: number, toWhole: (steps: number) => number): Date {
  const step = minutes * MINUTE;
  const offset = instant.getTimezoneOffset() * MINUTE; // not all are full hours
  return new Date(toWhole((instant.getTime() - offset) / step) * step + offset);
}
