import type { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';

declare const shown: unique symbol;

/**
 * What a field for a day or a time holds: a date that shows on the device what a clock shows elsewhere, as these fields know no time zones. It is
 * another instant than the one that is meant, and so no `Date` to the compiler.
 */
export interface FieldDate {
  readonly [shown]: true;
}

export function fieldDate(instant: Date, clock: Clock): FieldDate {
  return fieldOf(clock.dayOf(instant), clock.minute(instant));
}

/** With the minutes since midnight. */
export function fieldOf({ year, month, day }: Day, minute = 0): FieldDate {
  return new Date(year, month, day, 0, minute) as unknown as FieldDate;
}

export function dayIn(field: FieldDate): Day {
  return Day.fromLocalDate(field as unknown as Date);
}

/** Since midnight; NaN for what is no time. */
export function minuteIn(field: FieldDate): number {
  const date = field as unknown as Date;
  return date.getHours() * 60 + date.getMinutes();
}

/** What the user has entered in two fields, by that clock. Undefined without a day or a time. */
export function instantIn(day: FieldDate | null | undefined, time: FieldDate | null | undefined, clock: Clock): Date | undefined {
  return day && time && !isNaN(minuteIn(time)) ? clock.instantAt(dayIn(day), minuteIn(time)) : undefined;
}
