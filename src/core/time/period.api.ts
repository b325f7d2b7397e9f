import { addMinutes, max, min } from 'date-fns';
import { type EnumValue, stringEnum } from '../values/string-enum';
import { Day, type DayJson } from './day.api';
import { DAY, MINUTE } from './time-units';

export const PeriodType = stringEnum('PeriodType', ['INSTANT', 'TIME', 'FULL_DAY', 'MULTI_DAY']);
export type PeriodType = EnumValue<typeof PeriodType>;

/** In milliseconds. */
export interface TimedPeriodJson {
  readonly start: number;
  readonly end: number;
}

/** All-day periods are sent as days, since their instants depend on the reader's time zone. */
export type PeriodJson = TimedPeriodJson | { readonly startDay: DayJson; readonly endDay: DayJson };

/** When something happens: at given times (`TimedPeriod`) or on whole days (`AllDayPeriod`). */
export abstract class Period {
  abstract readonly periodType: PeriodType;
  abstract readonly isTimed: boolean;
  /** In minutes; a whole day counts 1,440, also when the clocks change. */
  abstract readonly duration: number;

  protected constructor(
    readonly start: Date,
    readonly end: Date,
  ) {}

  static fromJson(json: PeriodJson): Period {
    return 'startDay' in json ? AllDayPeriod.fromDays(Day.fromJson(json.startDay), Day.fromJson(json.endDay)) : TimedPeriod.fromJson(json);
  }

  get startDay(): Day {
    return this.daysIn()[0];
  }

  /** The last day that is covered: a period until midnight does not reach the next one. */
  get endDay(): Day {
    return this.daysIn()[1];
  }

  /** Equal for equal periods only. */
  get key(): string {
    return `${this.periodType}:${this.start.getTime()}:${this.end.getTime()}`;
  }

  numOfDays(): number {
    return this.endDay.daysSince(this.startDay) + 1;
  }

  isSingleDay(): boolean {
    return this.startDay.equals(this.endDay);
  }

  contains(instant: Date): boolean {
    return this.start <= instant && instant <= this.end;
  }

  containsPeriod({ start, end }: Period): boolean {
    return this.start <= start && end <= this.end;
  }

  equals(other: Period): boolean {
    return this.key === other.key;
  }

  toTimed(): TimedPeriod {
    return TimedPeriod.fromDates(this.start, this.end);
  }

  /** The first and the last day in a time zone; without one, in that of `home`. */
  abstract daysIn(zone?: string): readonly [first: Day, last: Day];

  abstract toJson(): PeriodJson;
}

export class TimedPeriod extends Period {
  readonly isTimed = true;

  static fromDates(start: Date, end: Date): TimedPeriod {
    return new TimedPeriod(start, end);
  }

  static fromStartDate(start: Date, minutes: number): TimedPeriod {
    return new TimedPeriod(start, addMinutes(start, minutes));
  }

  static override fromJson({ start, end }: TimedPeriodJson): TimedPeriod {
    return new TimedPeriod(new Date(start), new Date(end));
  }

  get periodType(): PeriodType {
    return this.duration === 0 ? PeriodType.INSTANT : PeriodType.TIME;
  }

  get duration(): number {
    return (this.end.getTime() - this.start.getTime()) / MINUTE;
  }

  daysIn(zone?: string): readonly [first: Day, last: Day] {
    return [Day.fromDate(this.start, zone), Day.fromDate(lastMoment(this.start, this.end), zone)];
  }

  /** Whether both have some time in common; not if they only touch. */
  overlaps({ start, end }: TimedPeriod): boolean {
    return this.start < end && start < this.end;
  }

  toJson(): TimedPeriodJson {
    return { start: this.start.getTime(), end: this.end.getTime() };
  }
}

export class AllDayPeriod extends Period {
  readonly isTimed = false;

  private constructor(private readonly days: readonly [first: Day, last: Day]) {
    super(days[0].startDate(), days[1].endDate());
  }

  /** Covers at least its first day. */
  static fromDays(startDay: Day, endDay = startDay): AllDayPeriod {
    return new AllDayPeriod([startDay, endDay.isEarlierThan(startDay) ? startDay : endDay]);
  }

  /** The days that the time between two instants touches. */
  static fromDates(start: Date, end: Date): AllDayPeriod {
    return this.fromDays(Day.fromDate(start), Day.fromDate(lastMoment(start, end)));
  }

  static fromStartDate(start: Date, numOfDays: number): AllDayPeriod {
    const startDay = Day.fromDate(start);
    return this.fromDays(startDay, Day.makeFutureDay(startDay, numOfDays - 1));
  }

  get periodType(): PeriodType {
    return this.isSingleDay() ? PeriodType.FULL_DAY : PeriodType.MULTI_DAY;
  }

  get duration(): number {
    return (this.numOfDays() * DAY) / MINUTE;
  }

  /** The same in every time zone. */
  daysIn(): readonly [first: Day, last: Day] {
    return this.days;
  }

  toJson(): PeriodJson {
    return { startDay: this.startDay.toJson(), endDay: this.endDay.toJson() };
  }
}

function lastMoment(start: Date, end: Date): Date {
  return end > start ? new Date(end.getTime() - 1) : end;
}

/** Several periods, such as the days of an event. */
export class PeriodCollection {
  private readonly bounds?: TimedPeriod;

  constructor(readonly periods: readonly Period[]) {
    if (periods.length) this.bounds = TimedPeriod.fromDates(min(periods.map(({ start }) => start)), max(periods.map(({ end }) => end)));
  }

  static fromJson(json?: readonly PeriodJson[] | null): PeriodCollection {
    return new PeriodCollection((json ?? []).map((period) => Period.fromJson(period)));
  }

  /** The earliest start. */
  get start(): Date {
    return this.boundingPeriod().start;
  }

  /** The latest end. */
  get end(): Date {
    return this.boundingPeriod().end;
  }

  isEmpty(): boolean {
    return this.periods.length === 0;
  }

  boundingPeriod(): TimedPeriod {
    if (!this.bounds) throw new Error('collection is empty');
    return this.bounds;
  }

  contains(instant: Date): boolean {
    return this.periods.some((period) => period.contains(instant));
  }

  /** Only start and end instants, also for all-day periods. */
  toJson(): TimedPeriodJson[] {
    return this.periods.map((period) => period.toTimed().toJson());
  }

  toPeriodJson(): { readonly periods: readonly PeriodJson[] } {
    return { periods: this.periods.map((period) => period.toJson()) };
  }
}
