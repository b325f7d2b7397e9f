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
const known = new WeakMap<Period, readonly DayPart[]>();

/** The days of a period, by the device's clock. What lasts less than a day and ends in the night belongs to the evening before. */
export function dayParts(period: Period, today: Day): readonly DayPart[] {
  const earlier = known.get(period);
  if (earlier) return earlier;
  const { start, end, isTimed } = period;
  if (isTimed && period.duration < MINUTES_PER_DAY) {
    const parts = [{ day: period.startDay, from: start, until: end, start, end }];
    known.set(period, parts);
    return parts;
  }
  const days = daysOf(period, today);
  return days.map((day, i) => {
    const [isFirst, isLast] = [i === 0, i === days.length - 1];
    return {
      day,
      from: isFirst ? start : day.startDate(),
      until: isLast ? end : day.endDate(),
      start: isTimed && isFirst ? start : undefined,
      end: isTimed && isLast ? end : undefined,
      dayOf: days.length > 1 ? { number: day.daysSince(period.startDay) + 1, count: period.numOfDays() } : undefined,
    };
  });
}

function daysOf({ startDay, endDay }: Period, today: Day): readonly Day[] {
  const last = endDay.daysSince(startDay);
  if (last < MAX_DAYS) return Array.from({ length: Math.max(0, last) + 1 }, (_, i) => Day.makeFutureDay(startDay, i));
  return [startDay, ...(today.isLaterThan(startDay) && today.isEarlierThan(endDay) ? [today] : []), endDay];
}
