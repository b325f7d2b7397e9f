import type { StatusArray } from '@core/store/status-array';
import { AllDayPeriod, type Period, PeriodType } from '@core/time/period.api';

/** Whether the user has time for a meeting. */
export type TimeStatus = 'NO_TIME' | 'MAYBE_HAVE_TIME' | 'HAVE_TIME';

export interface BusyTime {
  /** Absent for the entries of other calendars. */
  readonly eventId?: string;
  readonly period: Period;
}

/** What the user has planned, as `UpcomingCalendarEventsService.eventsAndEnrollments` emits it. */
export interface BusyTimes<T extends BusyTime = BusyTime> {
  readonly busy: StatusArray<T>;
}

/**
 * Whether the user is free. A whole day leaves it open, be it planned, such as a journey, or proposed: an hour of it does not fill it.
 * Undefined while that is not known.
 */
export function timeStatusOf(period: Period, { busy }: BusyTimes, exceptEventId?: string): TimeStatus | undefined {
  const others = busy.array.filter((it) => isOther(it, exceptEventId));
  if (others.some((it) => isClash(it.period, period))) return 'NO_TIME';
  if (busy.status !== 'COMPLETE') return undefined;
  return others.some((it) => overlap(it.period, period)) ? 'MAYBE_HAVE_TIME' : 'HAVE_TIME';
}

/** What the user has on the days of a period. */
export function plannedOnDaysOf<T extends BusyTime>(period: Period, { busy }: BusyTimes<T>, exceptEventId?: string): readonly T[] {
  const days = AllDayPeriod.fromDays(period.startDay, period.endDay);
  return busy.array.filter((it) => isOther(it, exceptEventId) && overlap(it.period, days));
}

/** Nobody can be at both. */
export function isClash(planned: Period, proposed: Period): boolean {
  return planned.periodType === PeriodType.TIME && proposed.isTimed && overlap(planned, proposed);
}

function isOther({ eventId }: BusyTime, exceptEventId: string | undefined): boolean {
  return !eventId || eventId !== exceptEventId;
}

function overlap(a: Period, b: Period): boolean {
  return a.start < b.end && b.start < a.end;
}
