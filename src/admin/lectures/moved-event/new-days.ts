import type { Day } from '@core/time/day.api';
import { type Period, PeriodCollection } from '@core/time/period.api';
import { eventDays, isAmong } from '@repositories/organization/event-days';

/** Where an event has moved. */
export interface NewDays {
  readonly all: readonly Day[];
  /** By the key of a day that the event had before: on which one its sessions are left behind. */
  readonly left: ReadonlySet<number>;
  /** For how many days later each of them belongs, by the same keys. Absent if the event has more or fewer days than before. */
  readonly shifts?: ReadonlyMap<number, number>;
}

export function newDays(before: readonly Period[], after: readonly Period[], timezone: string): NewDays {
  const daysOf = (periods: readonly Period[]) => eventDays({ occurs: new PeriodCollection(periods), timezone });
  const [from, to] = [daysOf(before), daysOf(after)];
  const isKept = isAmong(to);
  const left = from.filter((day) => !isKept(day));
  const shifts = from.length === to.length ? new Map(from.map((day, i) => [day.key, to[i]!.daysSince(day)])) : undefined;
  return { all: to, left: new Set(left.map(({ key }) => key)), shifts };
}
