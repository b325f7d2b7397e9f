import { tzOffset } from '@date-fns/tz/tzOffset';
import { DAY, HOUR, MINUTE } from '@core/time/time-units';

const steps = [MINUTE, 5 * MINUTE, 15 * MINUTE, HOUR, 3 * HOUR, 6 * HOUR, DAY, 2 * DAY, 7 * DAY, 14 * DAY, 28 * DAY];
const MOST = 8;

/** Whole hours or days of a time zone, at most eight, to mark an axis with. Times are in milliseconds. */
export function timeTicks(from: number, to: number, timeZone: string): readonly number[] {
  const step = steps.find((it) => (to - from) / it <= MOST) ?? Math.ceil((to - from) / MOST / DAY) * DAY;
  const shift = tzOffset(timeZone, new Date(from)) * MINUTE;
  const first = Math.ceil((from + shift) / step) * step - shift;
  const ticks: number[] = [];
  for (let time = first; time <= to; time += step) ticks.push(time);
  return ticks;
}
