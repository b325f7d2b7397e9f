import { Day } from '@core/time/day.api';
import type { OrganizationModel } from './organization.service';

type Event = Pick<OrganizationModel, 'occurs' | 'timezone'>;

/** The days of an event in its time zone, the earliest first. */
export function eventDays({ occurs, timezone }: Event): readonly Day[] {
  const days = occurs.periods.flatMap((period) => {
    const [first, last] = period.daysIn(timezone);
    return Array.from({ length: last.daysSince(first) + 1 }, (_, index) => Day.makeFutureDay(first, index));
  });
  return distinctDays(days);
}

/** Today, where the event is. */
export function eventToday({ timezone }: Event, now: Date): Day {
  return Day.fromDate(now, timezone);
}

export function distinctDays(days: readonly Day[]): readonly Day[] {
  return [...new Map(days.map((it) => [it.key, it])).values()].sort(Day.chronologicalCmp);
}

/** Whether something starts on a day that the event does not have. Without any days, it can start on each. */
export function outsideOf(event?: Event): (start: Date) => boolean {
  if (!event || event.occurs.isEmpty()) return () => false;
  const isOnEventDay = isAmong(eventDays(event));
  return (start) => !isOnEventDay(Day.fromDate(start, event.timezone));
}

/** `dates.every(isAmong(eventDays(event)))` */
export function isAmong(days: readonly Day[]): (day: Day) => boolean {
  const keys = new Set(days.map(({ key }) => key));
  return ({ key }) => keys.has(key);
}
