import type { Clock } from './clock';
import { Day } from './day.api';
import { type Period, TimedPeriod } from './period.api';
import type { ReferenceDate } from './reference-date';

/** What a list by days shows of a period on one of them. */
export interface DayPart {
  readonly day: Day;
  readonly from: Date;
  readonly until: Date;
  /** When the period begins and ends, if that is during this day. */
  readonly start?: Date;
  readonly end?: Date;
  /** Of a period that is shown on several days. */
  readonly dayOf?: { readonly number: number; readonly count: number };
}

/** A longer period is only shown on its first day, on the day that matters now, and on its last day. */
const MAX_DAYS = 31;

/** Those of other periods, because a list of thousands asks for them whenever one of them changes. */
const known = new WeakMap<Period, { readonly zone: string; readonly parts: readonly DayPart[] }>();

/** A period on each day on which a clock lists it. */
export function dayParts(period: Period, today: Day, clock: Clock): readonly DayPart[] {
  const { timezone: zone } = clock;
  const earlier = known.get(period);
  if (earlier?.zone === zone) return earlier.parts;
  const [first, last] = clock.daysOf(period);
  const count = Math.max(1, last.daysSince(first) + 1);
  const days = count > MAX_DAYS ? fewOf(first, last, today) : Array.from({ length: count }, (_, i) => Day.makeFutureDay(first, i));
  const parts = days.map((day, i): DayPart => {
    const [isFirst, isLast] = [i === 0, i === days.length - 1];
    const [from, until] = [isFirst ? period.start : day.startDate(zone), isLast ? period.end : day.endDate(zone)];
    const isAllDay = !period.isTimed || clock.isAllDay(TimedPeriod.fromDates(from, until));
    return {
      day,
      from,
      until,
      start: isFirst && !isAllDay ? from : undefined,
      end: isLast && !isAllDay ? until : undefined,
      dayOf: count > 1 ? { number: day.daysSince(first) + 1, count } : undefined,
    };
  });
  if (count <= MAX_DAYS) known.set(period, { zone, parts });
  return parts;
}

function fewOf(first: Day, last: Day, today: Day): readonly Day[] {
  return [first, ...(today.isLaterThan(first) && today.isEarlierThan(last) ? [today] : []), last];
}

/** The order of a day, in which what fills it comes first. */
export function byTimeOfDay(a: DayPart, b: DayPart): number {
  return +fillsDay(b) - +fillsDay(a) || +a.from - +b.from;
}

/** Whether it has neither a beginning nor an end on that day. */
export function fillsDay({ start, end, from, until }: DayPart): boolean {
  return !start && !end && until > from;
}

/** Without the days that are over, unless all are. */
export function partsAhead(parts: readonly DayPart[], now: ReferenceDate): readonly DayPart[] {
  return parts.filter(({ until }, i) => i === parts.length - 1 || now.isFuture(until));
}

/** "10:00 – 11:30 AM", and on the days of a longer period "from 10:00 AM", "All day" or "until 4:00 PM" */
export function timesOnDay(period: Period, { start, end }: Pick<DayPart, 'start' | 'end'>, clock: Clock): string {
  if (start && end) return clock.times(period);
  if (start) return $localize`:@@day_parts.from:from ${clock.time(start)}:time:`;
  if (end) return $localize`:@@day_parts.until:until ${clock.time(end)}:time:`;
  return $localize`:@@agenda-lib.list.calendar_event.all_day:All day`;
}
