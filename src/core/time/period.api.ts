import { addMinutes, max, min } from 'date-fns';
import { type EnumValue, stringEnum } from '../values/string-enum';
import { DateTimeRange, type DateTimeRangeJson } from './date-time-range.api';
import { Day, type DayJson } from './day.api';
import { DAY, MINUTE } from './time-units';

export const PeriodType = stringEnum('PeriodType', ['INSTANT', 'TIME', 'FULL_DAY', 'MULTI_DAY']);
export type PeriodType = EnumValue<typeof PeriodType>;

/** All-day periods are sent as days, since their instants depend on the reader's time zone. */
export type PeriodJson = DateTimeRangeJson | { readonly startDay: DayJson; readonly endDay: DayJson };

/** When something happens: at given times (`TimedPeriod`) or on whole days (`AllDayPeriod`). */
export abstract class Period {
  abstract readonly periodType: PeriodType;
  abstract readonly isTimed: boolean;
  /** In minutes; a whole day counts 1,440, also when the clocks change. */
  abstract readonly duration: number;
  abstract readonly startDay: Day;
  /** The last day that is covered: a period until midnight does not reach the next one. */
  abstract readonly endDay: Day;

  protected constructor(
    readonly start: Date,
    readonly end: Date,
  ) {}

  static fromJson(json: PeriodJson): Period {
    return 'startDay' in json
      ? AllDayPeriod.fromDays(Day.fromJson(json.startDay), Day.fromJson(json.endDay))
      : TimedPeriod.fromDates(new Date(json.start), new Date(json.end));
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

  toDateTimeRange(): DateTimeRange {
    return new DateTimeRange(this.start, this.end);
  }

  /** The first and the last day in a time zone, as in "Europe/Berlin"; without one, on the device. */
  abstract daysIn(zone: string): readonly [first: Day, last: Day];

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

  static fromDayTime({ year, month, day }: Day, hour: number, minute: number, minutes: number): TimedPeriod {
    return this.fromStartDate(new Date(year, month, day, hour, minute), minutes);
  }

  static fromDateTimeRange({ start, end }: DateTimeRange): TimedPeriod {
    return new TimedPeriod(start, end);
  }

  get periodType(): PeriodType {
    return this.duration === 0 ? PeriodType.INSTANT : PeriodType.TIME;
  }

  get duration(): number {
    return (this.end.getTime() - this.start.getTime()) / MINUTE;
  }

  get startDay(): Day {
    return Day.fromLocalDate(this.start);
  }

  get endDay(): Day {
    return Day.fromLocalDate(lastMoment(this.start, this.end));
  }

  daysIn(zone: string): readonly [first: Day, last: Day] {
    if (!zone) return [this.startDay, this.endDay];
    return [Day.fromDate(this.start, zone), Day.fromDate(lastMoment(this.start, this.end), zone)];
  }

  toJson(): DateTimeRangeJson {
    return this.toDateTimeRange().toJson();
  }
}

export class AllDayPeriod extends Period {
  readonly isTimed = false;

  private constructor(
    readonly startDay: Day,
    readonly endDay: Day,
  ) {
    super(startDay.startDate(), endDay.endDate());
  }

  /** Covers at least its first day. */
  static fromDays(startDay: Day, endDay = startDay): AllDayPeriod {
    return new AllDayPeriod(startDay, endDay.isEarlierThan(startDay) ? startDay : endDay);
  }

  /** The days that the time between two instants touches. */
  static fromDates(start: Date, end: Date): AllDayPeriod {
    return this.fromDays(Day.fromLocalDate(start), Day.fromLocalDate(lastMoment(start, end)));
  }

  static fromStartDate(start: Date, numOfDays: number): AllDayPeriod {
    const startDay = Day.fromLocalDate(start);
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
    return [this.startDay, this.endDay];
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
  private readonly bounds?: DateTimeRange;

  constructor(readonly periods: readonly Period[]) {
    if (periods.length) this.bounds = new DateTimeRange(min(periods.map(({ start }) => start)), max(periods.map(({ end }) => end)));
  }

  static fromJson(json?: readonly PeriodJson[] | null): PeriodCollection {
    return new PeriodCollection((json ?? []).map((period) => Period.fromJson(period)));
  }

  static fromDateTimeRange(ranges: readonly DateTimeRange[]): PeriodCollection {
    return new PeriodCollection(ranges.map((range) => TimedPeriod.fromDateTimeRange(range)));
  }

  /** The earliest start. */
  get start(): Date {
    return this.boundingRange().start;
  }

  /** The latest end. */
  get end(): Date {
    return this.boundingRange().end;
  }

  isEmpty(): boolean {
    return this.periods.length === 0;
  }

  boundingPeriod(): TimedPeriod {
    return TimedPeriod.fromDateTimeRange(this.boundingRange());
  }

  /** How many days of 24 hours the periods span, rounded up. Exactly 24 hours count as two days. */
  numOfDays(): number {
    return Math.ceil((this.end.getTime() - this.start.getTime() + 1) / DAY);
  }

  contains(instant: Date): boolean {
    return this.periods.some((period) => period.contains(instant));
  }

  /** Only start and end instants, also for all-day periods. */
  toJson(): DateTimeRangeJson[] {
    return this.toDateTimeRange().map((range) => range.toJson());
  }

  toPeriodJson(): { readonly periods: readonly PeriodJson[] } {
    return { periods: this.periods.map((period) => period.toJson()) };
  }

  toDateTimeRange(): DateTimeRange[] {
    return this.periods.map((period) => period.toDateTimeRange());
  }

  private boundingRange(): DateTimeRange {
    if (!this.bounds) throw new Error('collection is empty');
    return this.bounds;
  }
}
