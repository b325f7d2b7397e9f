import type { Period } from '@core/time/period.api';

/**
 * What the user has planned just before and after a new meeting, on its days: at most three entries in their order, with undefined for the
 * new meeting. Empty when nothing is planned.
 */
export function neighbours<E extends { readonly period?: Period }>(events: readonly E[], meeting: Period): readonly (E | undefined)[] {
  const planned = events.flatMap((event) => {
    const { period } = event;
    return period && isOnDaysOf(meeting, period) ? [{ event, period }] : [];
  });
  if (!planned.length) return [];

  const entries = [{ event: undefined, period: meeting }, ...planned].sort((a, b) => compare(a.period, b.period));
  const at = entries.findIndex(({ event }) => !event);
  const isFirst = at === 0;
  const isLast = at === entries.length - 1;
  return entries.slice(Math.max(0, at - (isLast ? 2 : 1)), at + (isFirst ? 3 : 2)).map(({ event }) => event);
}

function isOnDaysOf(meeting: Period, { startDay, endDay }: Period): boolean {
  return !startDay.isLaterThan(meeting.endDay) && !endDay.isEarlierThan(meeting.startDay);
}

/** Whole days come first. */
function compare(a: Period, b: Period): number {
  return Number(a.isTimed) - Number(b.isTimed) || a.start.getTime() - b.start.getTime() || a.end.getTime() - b.end.getTime();
}
