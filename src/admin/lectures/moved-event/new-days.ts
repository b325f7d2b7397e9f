import type { Day } from '@core/time/day.api';
import { type Period, PeriodCollection } from '@core/time/period.api';
import { distinctDays, eventDays, isAmong } from '@repositories/organization/event-days';

/** Where an event has moved. */
export interface NewDays {
  /** Those that it no longer has, also since earlier changes. */
  readonly left: readonly Day[];
  /** Those that it did not have right before. */
  readonly added: readonly Day[];
  /** See `shiftsBetween`. */
  readonly shifts?: Shifts;
}

/** By the key of a day that an event had before: for how many days later its sessions belong. */
type Shifts = ReadonlyMap<number, number>;

/** `leftBefore` are days that the event has lost by earlier changes. */
export function newDays(before: readonly Period[], after: readonly Period[], timezone: string, leftBefore: readonly Day[] = []): NewDays {
  const daysOf = (periods: readonly Period[]) => eventDays({ occurs: new PeriodCollection(periods), timezone });
  const [from, to] = [daysOf(before), daysOf(after)];
  const [had, has] = [isAmong(from), isAmong(to)];
  return {
    left: distinctDays([...leftBefore, ...from]).filter((day) => !has(day)),
    added: to.filter((day) => !had(day)),
    shifts: shiftsBetween(from, to),
  };
}

/** The first day takes the place of the first, and so on. Undefined if they are not equally many. */
export function shiftsBetween(from: readonly Day[], to: readonly Day[]): Shifts | undefined {
  return from.length === to.length ? new Map(from.map((day, i) => [day.key, to[i]!.daysSince(day)])) : undefined;
}
