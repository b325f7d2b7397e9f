import { tzOffset } from '@date-fns/tz/tzOffset';
import { addMilliseconds } from 'date-fns';
import { DAY, MINUTE } from './time-units';

const months = ['JAN', 'FEB', 'MAR', 'APR', 'MAY', 'JUN', 'JUL', 'AUG', 'SEP', 'OCT', 'NOV', 'DEC'] as const;

export type DayJson = readonly [year: number, month: (typeof months)[number], day: number];

/** A time on the clock, without a day. */
export interface TimeOfDay {
  readonly hour: number;
  readonly minute: number;
}

/** A calendar day. Its instants are those of the device's time zone, unless a zone is given. */
export class Day {
  readonly year: number;
  /** 0 is January. */
  readonly month: number;
  readonly day: number;
  /** Orders and identifies days; its month counts from 0 as well. */
  readonly key: number;

  private readonly start: Date;

  /** Numbers beyond the end of a month or year run on into the next: the 32nd of January is the 1st of February. */
  constructor(year: number, month: number, day: number) {
    this.start = new Date(year, month, day);
    this.year = this.start.getFullYear();
    this.month = this.start.getMonth();
    this.day = this.start.getDate();
    this.key = this.year * 10_000 + this.month * 100 + this.day;
  }

  /** The day on which an instant falls in a time zone, as in "Europe/Berlin"; without one, on the device. */
  static fromDate(instant: Date, zone: string): Day {
    if (!zone) return this.fromLocalDate(instant);
    const shifted = addMilliseconds(instant, tzOffset(zone, instant) * MINUTE);
    return new Day(shifted.getUTCFullYear(), shifted.getUTCMonth(), shifted.getUTCDate());
  }

  static fromLocalDate(date: Date): Day {
    return new Day(date.getFullYear(), date.getMonth(), date.getDate());
  }

  static today(): Day {
    return this.fromLocalDate(new Date());
  }

  static makeFutureDay({ year, month, day }: Day, days: number): Day {
    return new Day(year, month, day + days);
  }

  /** Parses the format of `toString`, also at the start of a longer string. */
  static fromString(text: string): Day {
    return new Day(Number(text.slice(0, 4)), Number(text.slice(5, 7)) - 1, Number(text.slice(8, 10)));
  }

  static fromJson([year, month, day]: DayJson): Day {
    if (!months.includes(month)) throw new Error(`${month} is not a month`);
    return new Day(year, months.indexOf(month), day);
  }

  static chronologicalCmp(this: void, a: Day, b: Day): number {
    return a.key - b.key;
  }

  /** Midnight. */
  startDate(zone = ''): Date {
    return zone ? this.instantAt(0, zone) : this.start;
  }

  /** The next midnight. */
  endDate(zone = ''): Date {
    return this.nextDay().startDate(zone);
  }

  /**
   * When clocks in the zone show this time, in minutes since midnight. Where an hour comes twice, that is the first one, or the first after `after`.
   * A time that a night leaves out is as much later: 3:30 for 2:30.
   */
  instantAt(minute: number, zone = '', after?: Date): Date {
    const shown = Date.UTC(this.year, this.month, this.day, 0, minute);
    const offsetAt = (time: number) => (zone ? tzOffset(zone, new Date(time)) : -new Date(time).getTimezoneOffset()) * MINUTE;
    /** By the offsets before and after a change on this day. */
    const [first, second] = [shown - offsetAt(shown - DAY), shown - offsetAt(shown + DAY)];
    const instants = [first, second].filter((it) => it + offsetAt(it) === shown);
    return new Date(instants.find((it) => !after || it > after.getTime()) ?? instants.at(-1) ?? first);
  }

  valueOf(): number {
    return this.start.getTime();
  }

  daysSince(other: Day): number {
    return Math.round((this.valueOf() - other.valueOf()) / DAY);
  }

  equals(other: Day): boolean {
    return this.key === other.key;
  }

  isEarlierThan(other: Day): boolean {
    return this.key < other.key;
  }

  isLaterThan(other: Day): boolean {
    return this.key > other.key;
  }

  contains(date: Date): boolean {
    return date.getDate() === this.day && date.getMonth() === this.month && date.getFullYear() === this.year;
  }

  nextDay(): Day {
    return Day.makeFutureDay(this, 1);
  }

  previousDay(): Day {
    return Day.makeFutureDay(this, -1);
  }

  /** As in "2024-02-29". */
  toString(): string {
    return [pad(this.year, 4), pad(this.month + 1, 2), pad(this.day, 2)].join('-');
  }

  toJson(): DayJson {
    return [this.year, months[this.month] as DayJson[1], this.day];
  }
}

function pad(value: number, length: number): string {
  return String(value).padStart(length, '0');
}
