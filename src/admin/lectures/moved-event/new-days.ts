import type { Day } from '@core/time/day.api';
import type { Period } from '@core/time/period.api';

/** Where an event has moved. */
export interface NewDays {
  /** By the key of a day that the event had before: on which one its sessions are left behind. */
  readonly left: ReadonlySet<number>;
  /** For how many days later each of them belongs, by the same keys. Absent if the event has more or fewer days than before. */
  readonly shifts?: ReadonlyMap<number, number>;
}

export function newDays(before: readonly Period[], after: readonly Period[], timezone: string): NewDays {
  const [from, to] = [daysOf(before, timezone), daysOf(after, timezone)];
  const left = from.filter((day) => !to.some((it) => it.equals(day)));
  const shifts = from.length === to.length ? new Map(from.map((day, i) => [day.key, to[i]!.daysSince(day)])) : undefined;
  return { left: new Set(left.map(({ key }) => key)), shifts };
}

/** In their order, each of them once. */
function daysOf(periods: readonly Period[], timezone: string): readonly Day[] {
  const days = new Map<number, Day>();
  for (const period of periods) {
    const [first, last] = period.daysIn(timezone);
    for (let day = first; !day.isLaterThan(last); day = day.nextDay()) days.set(day.key, day);
  }
  return [...days.values()].sort((a, b) => a.key - b.key);
}
