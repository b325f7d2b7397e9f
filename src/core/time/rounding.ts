import { shownAt } from './home-zone';
import { MINUTE } from './time-units';

/**
 * The last full number of minutes on the device's clock, as in 10:30 for 30 minutes. In the second run of an hour that comes twice, it stays there.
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
  const shown = shownAt(instant); // not all zones differ by full hours
  return new Date(instant.getTime() + toWhole(shown / step) * step - shown);
}
