import { Clock, MORNING } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import type { Period } from '@core/time/period.api';
import { boothEventTypes, type EventType, isVideocall, spotEventTypes } from './event-type';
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

/** Today, where the event is. If that was open at midnight, the hours until the morning belong to the evening before. */
export function eventToday({ occurs, timezone }: Event, now: Date): Day {
  const clock = new Clock(timezone, 'en');
  const today = clock.dayOf(now);
  const isNight = clock.minute(now) < MORNING && occurs.contains(new Date(today.startDate(timezone).getTime() - 1));
  return isNight ? today.previousDay() : today;
}

/** From the opening until the end of the day: the last sessions often begin when the doors are closed. */
export function isUnderWay(event: Event, now: Date): boolean {
  const clock = new Clock(event.timezone, 'en');
  const today = eventToday(event, now);
  return event.occurs.periods.some((it) => it.start <= now && !clock.daysOf(it)[1].isEarlierThan(today));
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

/** Whether people are to meet at the event on a day that it no longer has. */
export function isLeftBehind(eventType: EventType, period: Period | undefined, event?: Event): boolean {
  const isOnSite = !isVideocall(eventType) && [...spotEventTypes, ...boothEventTypes].includes(eventType);
  return isOnSite && !!period && outsideOf(event)(period.start);
}

/** The days that somebody has chosen. None if the event no longer has one of them: it can have become any other. */
export function keptDays(chosen: readonly Day[], event: Event): readonly Day[] {
  return chosen.every(isAmong(eventDays(event))) ? chosen : [];
}

/** `dates.every(isAmong(eventDays(event)))` */
export function isAmong(days: readonly Day[]): (day: Day) => boolean {
  const keys = new Set(days.map(({ key }) => key));
  return ({ key }) => keys.has(key);
}
