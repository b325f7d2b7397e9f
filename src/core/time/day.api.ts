import { shownAt } from './home-zone';
import { DAY, MINUTE } from './time-units';

const months = ['JAN', 'FEB', 'MAR', 'APR', 'MAY', 'JUN', 'JUL', 'AUG', 'SEP', 'OCT', 'NOV', 'DEC'] as const;

export type DayJson = readonly [year: number, month: (typeof months)[number], day: number];

/** A time on the clock, without a day. */
export interface TimeOfDay {
  readonly hour: number;
  readonly minute: number;
}

/** A calendar day, the same everywhere. Which instants are on it depends on a time zone, as in "Europe/Berlin": without one, on that of `home`. */
export class Day {
  readonly year: number;
  /** 0 is January. */
  readonly month: number;
  readonly day: number;
  /** Orders and identifies days; its month counts from 0 as well. */
  readonly key: number;

  /** Numbers beyond the end of a month or year run on into the next: the 32nd of January is the 1st of February. */
  constructor(year: number, month: number, day: number) {
    const date = new Date(Date.UTC(year, month, day));
    this.year = date.getUTCFullYear();
    this.month = date.getUTCMonth();
    this.day = date.getUTCDate();
    this.key = this.year * 10_000 + this.month * 100 + this.day;
  }

  /** The day on which an instant falls. */
  static fromDate(instant: Date, zone?: string): Day {
    return new Day(1970, 0, 1 + Math.floor(shownAt(instant, zone) / DAY));
  }

  static today(): Day {
    return this.fromDate(new Date());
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
  startDate(zone?: string): Date {
    return this.instantAt(0, zone);
  }

  /** The next midnight. */
  endDate(zone?: string): Date {
    return this.nextDay().startDate(zone);
  }

  /**
   * When clocks in the zone show this time, in minutes since midnight. Where an hour comes twice, that is the first one, or the first after `after`.
   * A time that a night leaves out is as much later: 3:30 for 2:30.
   */
  instantAt(minute: number, zone?: string, after?: Date): Date {
    const shown = this.valueOf() + minute * MINUTE;
    const offsetAt = (time: number) => shownAt(new Date(time), zone) - time;
    /** By the offsets before and after a change on this day. */
    const [first, second] = [shown - offsetAt(shown - DAY), shown - offsetAt(shown + DAY)];
    const instants = [first, second].filter((it) => it + offsetAt(it) === shown);
    return new Date(instants.find((it) => !after || it > after.getTime()) ?? instants.at(-1) ?? first);
  }

  /** Midnight in UTC. */
  valueOf(): number {
    return Date.UTC(this.year, this.month, this.day);
  }

  daysSince(other: Day): number {
    return (this.valueOf() - other.valueOf()) / DAY;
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

  contains(instant: Date): boolean {
    return this.equals(Day.fromDate(instant));
  }

  nextDay(): Day {
    return Day.makeFutureDay(this, 1);
  }

  previousDay(): Day {
    return Day.makeFutureDay(this, -1);
  }

  /** The same day of another month, or that month's last one. */
  monthsLater(months: number): Day {
    const last = new Day(this.year, this.month + months + 1, 0);
    return new Day(last.year, last.month, Math.min(this.day, last.day));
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
