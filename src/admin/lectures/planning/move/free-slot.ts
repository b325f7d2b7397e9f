import { TimedPeriod } from '@core/time/period.api';
import { MINUTE } from '@core/time/time-units';
import { addMinutes } from 'date-fns';

/** Sessions that are drawn or moved begin at a quarter of an hour. */
export const QUARTER = 15;

/**
 * The time closest to the wanted one that touches nothing else and begins within the limits: the wanted one itself, or right before or after
 * something that is taken. Of two that are equally close, it is the later one.
 */
export function closestFreeSlot(
  wanted: Date,
  minutes: number,
  taken: readonly TimedPeriod[],
  limits: TimedPeriod,
): TimedPeriod | undefined {
  const slotAt = (start: Date) => TimedPeriod.fromStartDate(start, minutes);
  const isFree = ({ start, end }: TimedPeriod) =>
    start >= limits.start && start < limits.end && taken.every((it) => it.end <= start || end <= it.start);
  const distance = ({ start }: TimedPeriod) => Math.abs(start.getTime() - wanted.getTime());
  return [wanted, ...taken.flatMap(({ start, end }) => [addMinutes(toQuarter(start, Math.floor), -minutes), toQuarter(end, Math.ceil)])]
    .map(slotAt)
    .filter(isFree)
    .sort((a, b) => distance(a) - distance(b) || b.start.getTime() - a.start.getTime())[0];
}

/** The same instants in every time zone. */
export function toQuarter(time: Date, round: (quarters: number) => number): Date {
  const length = QUARTER * MINUTE;
  return new Date(round(time.getTime() / length) * length);
}
