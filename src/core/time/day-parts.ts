import { Day } from './day.api';
import type { Period } from './period.api';

/** What a list by days shows of a period on one of them. */
export interface DayPart {
  readonly day: Day;
  readonly from: Date;
  readonly until: Date;
  /** When the period begins and ends, if that is on this day. */
  readonly start?: Date;
  readonly end?: Date;
  /** Of a period that is shown on several days. */
  readonly dayOf?: { readonly number: number; readonly count: number };
}

/** A longer period is only shown on its first day, on the day that matters now, and on its last day. */
const MAX_DAYS = 31;
const MINUTES_PER_DAY = 1440;

/** Those of short periods, because a list of thousands asks for them whenever one of them changes. */
const known = new WeakMap<Period, { readonly zone: string; readonly parts: readonly DayPart[] }>();

/**
 * The days of a period in a time zone, as in "Europe/Berlin"; without one, on the device. What lasts less than a day and ends in the night belongs
 * to the evening before.
 */
export function dayParts(period: Period, today: Day, zone = ''): readonly DayPart[] {
  const earlier = known.get(period);
  if (earlier?.zone === zone) return earlier.parts;
  const { start, end, isTimed } = period;
  const [first, last] = period.daysIn(zone);
  if (isTimed && period.duration < MINUTES_PER_DAY) {
    const parts = [{ day: first, from: start, until: end, start, end }];
    known.set(period, { zone, parts });
    return parts;
  }
  const days = daysOf(first, last, today);
  return days.map((day, i) => {
    const [isFirst, isLast] = [i === 0, i === days.length - 1];
    return {
      day,
      from: isFirst ? start : day.startDate(zone),
      until: isLast ? end : day.endDate(zone),
      start: isTimed && isFirst ? start : undefined,
      end: isTimed && isLast ? end : undefined,
      dayOf: days.length > 1 ? { number: day.daysSince(first) + 1, count: last.daysSince(first) + 1 } : undefined,
    };
  });
}

function daysOf(first: Day, last: Day, today: Day): readonly Day[] {
  const count = last.daysSince(first) + 1;
  if (count <= MAX_DAYS) return Array.from({ length: Math.max(1, count) }, (_, i) => Day.makeFutureDay(first, i));
  return [first, ...(today.isLaterThan(first) && today.isEarlierThan(last) ? [today] : []), last];
}
