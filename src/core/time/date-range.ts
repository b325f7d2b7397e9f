import { isValid, max, min } from 'date-fns';
import { log } from '../log/logger';

/** A time range. Without a start of its own, it begins at the instant 0. */
export class DateRange {
  constructor(
    readonly begin: Date,
    readonly end: Date,
  ) {
    if (!isValid(begin)) log.error('invalid begin:', begin);
    if (!isValid(end)) log.error('invalid end:', end);
    if (begin > end) log.error('invalid range:', begin, end);
  }

  /** Everything before `end`. */
  static endingAt(end: Date): DateRange {
    return new DateRange(new Date(0), end);
  }

  isInfinite(): boolean {
    return this.begin.getTime() === 0;
  }

  /** Ranges that only touch count as overlapping. */
  isOverlapping(other: DateRange): boolean {
    return this.begin <= other.end && other.begin <= this.end;
  }

  union(other: DateRange): DateRange {
    if (!this.isOverlapping(other)) throw new Error('ranges not overlapping');
    return new DateRange(min([this.begin, other.begin]), max([this.end, other.end]));
  }
}

/** The known ranges of a history. At first only its beginning is known; the set is connected when no gap is left. */
export class DateRangeSet {
  readonly begin: Date;
  readonly end: Date;

  /** Takes at least one range. */
  constructor(readonly ranges: readonly DateRange[]) {
    this.begin = min(ranges.map(({ begin }) => begin));
    this.end = max(ranges.map(({ end }) => end));
  }

  static makeNone(): DateRangeSet {
    return new DateRangeSet([DateRange.endingAt(new Date(0))]);
  }

  /** Merges the range with all that it overlaps, and puts the result last. */
  unionWithRange(range: DateRange): DateRangeSet {
    const apart: DateRange[] = [];
    let merged = range;
    for (const known of this.ranges) {
      if (known.isOverlapping(merged)) merged = merged.union(known);
      else apart.push(known);
    }
    return new DateRangeSet([...apart, merged]);
  }

  union(other: DateRangeSet): DateRangeSet {
    return other.ranges.reduce<DateRangeSet>((union, range) => union.unionWithRange(range), this);
  }

  isConnected(): boolean {
    return this.ranges.length <= 1;
  }

  isInfinite(): boolean {
    return this.begin.getTime() === 0;
  }
}
