import type { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
// eslint-disable-next-line no-restricted-syntax -- `format` reads the fields of a `FieldDate`
import { format, isValid } from 'date-fns';
import { constructFromSymbol } from 'date-fns/constants';

declare const shown: unique symbol;

/**
 * What a field for a day or a time holds: what a clock shows, wherever that is and whatever the device's does in that night. It is another instant
 * than the one that is meant, and so no `Date` to the compiler.
 */
export interface FieldDate {
  readonly [shown]: true;
  /** The clock shows this for the second time in a night. */
  readonly isSecond?: boolean;
}

const methods = Date.prototype as unknown as Readonly<Record<string, unknown>>;
const utcMethods = Object.create(Date.prototype, { [constructFromSymbol]: { value: utcDate } }) as object;
for (const part of ['FullYear', 'Month', 'Date', 'Day', 'Hours', 'Minutes', 'Seconds', 'Milliseconds'])
  Object.assign(utcMethods, { [`get${part}`]: methods[`getUTC${part}`], [`set${part}`]: methods[`setUTC${part}`] });

/** A date whose fields are those in UTC, where each day has every hour once. Calendars and parsers take it for one of the device. */
export function utcDate(value: Date | number | string): Date & FieldDate {
  return Object.setPrototypeOf(new Date(value), utcMethods) as Date & FieldDate;
}

export function fieldDate(instant: Date, clock: Clock): FieldDate {
  return Object.assign(fieldOf(clock.dayOf(instant), clock.minute(instant)), { isSecond: clock.isSecond(instant) });
}

/** With the minutes since midnight. */
export function fieldOf({ year, month, day }: Day, minute = 0): FieldDate {
  return utcDate(Date.UTC(year, month, day, 0, minute));
}

export function dayIn(field: FieldDate): Day {
  return Day.fromDate(field as unknown as Date, 'UTC');
}

/** Since midnight; NaN for what is no time. */
export function minuteIn(field: FieldDate): number {
  const date = field as unknown as Date;
  return date.getUTCHours() * 60 + date.getUTCMinutes();
}

/**
 * What a platform's own field has as its number, or as its text in UTC. Nothing while a year is being typed, which the field reports digit by digit.
 */
export function fieldFrom(value: number | string): FieldDate | null {
  const date = utcDate(value);
  return date.getUTCFullYear() > 999 ? date : null;
}

/** Both instants at which the clock shows what was entered, in the night in which it goes back. */
export function bothInstantsIn(
  day: FieldDate | null,
  time: FieldDate | null,
  clock: Clock,
): readonly [first: Date, second: Date] | undefined {
  return day && time && !isNaN(minuteIn(time)) ? clock.bothInstantsAt(dayIn(day), minuteIn(time)) : undefined;
}

const formats = { date: 'yyyy-MM-dd', time: 'HH:mm', 'datetime-local': "yyyy-MM-dd'T'HH:mm" };

/** As the platform's own fields have it, by their type. */
export function textIn(field: FieldDate, type: keyof typeof formats): string {
  return isValid(field) ? format(field as unknown as Date, formats[type]) : '';
}

/**
 * What the user has entered in two fields, by that clock. Undefined without a day or a time. The end of a period is the first such time after its
 * start.
 */
export function instantIn(
  day: FieldDate | null | undefined,
  time: FieldDate | null | undefined,
  clock: Clock,
  start?: Date,
): Date | undefined {
  if (!day || !time || isNaN(minuteIn(time))) return undefined;
  const at = (after?: Date) => clock.instantAt(dayIn(day), minuteIn(time), after);
  return at(time.isSecond ? at() : start);
}
