import { addMinutes, max, min } from 'date-fns';
import { maxTime, minTime } from 'date-fns/constants';

/** In milliseconds. */
export interface DateTimeRangeJson {
  readonly start: number;
  readonly end: number;
}

/** The time from one instant to an equal or later one. Its interior excludes both ends. */
export class DateTimeRange {
  constructor(
    readonly start: Date,
    readonly end: Date,
  ) {}

  static fromDuration(start: Date, minutes: number): DateTimeRange {
    return new DateTimeRange(start, addMinutes(start, minutes));
  }

  static fromJson({ start, end }: DateTimeRangeJson): DateTimeRange {
    return new DateTimeRange(new Date(start), new Date(end));
  }

  static sortComparator(this: void, a: DateTimeRange, b: DateTimeRange): number {
    return a.start.getTime() - b.start.getTime() || a.end.getTime() - b.end.getTime();
  }

  /** The time that both ranges share; undefined if they are apart or only touch. */
  intersection(other: DateTimeRange): DateTimeRange | undefined {
    return this.interiorIntersects(other) ? new DateTimeRange(max([this.start, other.start]), min([this.end, other.end])) : undefined;
  }

  contains(instant: Date): boolean {
    return this.start <= instant && instant <= this.end;
  }

  interiorContains(instant: Date): boolean {
    return this.start < instant && instant < this.end;
  }

  intersects({ start, end }: DateTimeRange): boolean {
    return this.start <= end && start <= this.end;
  }

  interiorIntersects({ start, end }: DateTimeRange): boolean {
    return this.start < end && start < this.end;
  }

  toJson(): DateTimeRangeJson {
    return { start: this.start.getTime(), end: this.end.getTime() };
  }
}

/** Several ranges, in any order; they may overlap. */
export class DateTimeRangeSet {
  /** The earliest start, or the end of all time when there are no ranges. */
  readonly lowerBound: Date;
  /** The latest end, or the beginning of all time when there are no ranges. */
  readonly upperBound: Date;

  constructor(readonly ranges: readonly DateTimeRange[]) {
    this.lowerBound = min([maxTime, ...ranges.map(({ start }) => start)]);
    this.upperBound = max([minTime, ...ranges.map(({ end }) => end)]);
  }

  static fromJson(json?: readonly DateTimeRangeJson[] | null): DateTimeRangeSet {
    return new DateTimeRangeSet((json ?? []).map((range) => DateTimeRange.fromJson(range)));
  }

  intersection(other: DateTimeRangeSet): DateTimeRangeSet {
    return new DateTimeRangeSet(other.ranges.flatMap((theirs) => this.ranges.flatMap((ours) => ours.intersection(theirs) ?? [])));
  }

  contains(instant: Date): boolean {
    return this.ranges.some((range) => range.contains(instant));
  }

  interiorContains(instant: Date): boolean {
    return this.ranges.some((range) => range.interiorContains(instant));
  }

  intersects(other: DateTimeRange): boolean {
    return this.ranges.some((range) => range.intersects(other));
  }

  interiorIntersects(other: DateTimeRange): boolean {
    return this.ranges.some((range) => range.interiorIntersects(other));
  }

  sorted(): DateTimeRangeSet {
    return new DateTimeRangeSet([...this.ranges].sort(DateTimeRange.sortComparator));
  }

  /** Sorted, with overlapping or touching ranges merged. */
  normalized(): DateTimeRangeSet {
    const merged: DateTimeRange[] = [];
    for (const range of this.sorted().ranges) {
      const last = merged.at(-1);
      if (last?.intersects(range)) merged[merged.length - 1] = new DateTimeRange(last.start, max([last.end, range.end]));
      else merged.push(range);
    }
    return new DateTimeRangeSet(merged);
  }

  isEmpty(): boolean {
    return this.ranges.length === 0;
  }

  toJson(): DateTimeRangeJson[] {
    return this.ranges.map((range) => range.toJson());
  }
}
