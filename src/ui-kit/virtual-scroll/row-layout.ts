/** Pixels above and below the window in which rows are drawn too. */
const padding = 300;

export interface ListRow<T> {
  readonly row: T;
  /** Tells it from every other row. */
  readonly key: unknown;
  /** Rows of one kind are expected to be equally high. */
  readonly kind: unknown;
}

/** What the page has taught of heights: one for each kind of row, and those of the rows that differ from what was expected. */
export interface KnownHeights {
  readonly kinds: ReadonlyMap<unknown, number>;
  readonly rows: ReadonlyMap<unknown, number>;
}

export const nothingKnown: KnownHeights = { kinds: new Map(), rows: new Map() };

/** From the first of these rows up to, but without, the last. */
export interface RowRange {
  readonly start: number;
  readonly end: number;
}

/** A row in the page: so high, as far as is known, and so far below the one before it. */
export interface DrawnRow<T> extends ListRow<T> {
  readonly height: number;
  readonly gap: number;
}

/** What is in the page of a list. */
export interface Slice<T> extends RowRange {
  /** The rows of the range, and the one that has the focus. */
  readonly rows: readonly DrawnRow<T>[];
  /** Pixels from the last of them to the end of the list. */
  readonly after: number;
}

export interface Visibility<T> {
  readonly first: T | undefined;
  readonly last: T | undefined;
  /** Pixels of the first row that are above the window. */
  readonly firstOffset: number;
  readonly isAtStart: boolean;
  readonly isAtEnd: boolean;
  /** Whether the rows in the page reach the start, or the end, of the list. */
  readonly isAlmostAtStart: boolean;
  readonly isAlmostAtEnd: boolean;
}

/** The part of the list that is seen, in pixels. */
export interface ScrollWindow {
  readonly top: number;
  readonly height: number;
}

/** Where the rows of a list are, one below the other. */
export class RowLayout<T> {
  /** Where each row begins; then the end of the list. */
  private readonly tops: readonly number[];

  constructor(
    readonly rows: readonly ListRow<T>[],
    heights: KnownHeights,
    /** The height of a row of which nothing is known. */
    estimate: number,
    /** Where the first row begins. */
    above = 0,
  ) {
    let top = above;
    this.tops = [above, ...rows.map(({ key, kind }) => (top += heights.rows.get(key) ?? heights.kinds.get(kind) ?? estimate))];
  }

  /** Where the last row ends. */
  get end(): number {
    return this.top(this.rows.length);
  }

  top(index: number): number {
    return this.tops[index]!;
  }

  /** The rows in the window and, unless there is no time for them, those near it. */
  range({ top, height }: ScrollWindow, isHurried = false): RowRange {
    if (!this.rows.length) return { start: 0, end: 0 };
    const near = isHurried ? 0 : padding;
    return { start: this.indexAt(top - near), end: this.indexAt(top + height + near) + 1 };
  }

  slice({ start, end }: RowRange, focusedKey?: unknown): Slice<T> {
    const indices = Array.from({ length: end - start }, (_, i) => start + i);
    const focused = focusedKey === undefined ? -1 : this.rows.findIndex(({ key }) => key === focusedKey);
    if (focused >= end) indices.push(focused);
    else if (focused >= 0 && focused < start) indices.unshift(focused);

    let bottom = this.top(0);
    const rows = indices.map((i) => {
      const gap = this.top(i) - bottom;
      bottom = this.top(i + 1);
      return { ...this.rows[i]!, height: bottom - this.top(i), gap };
    });
    return { start, end, rows, after: this.end - bottom };
  }

  visibility({ top, height }: ScrollWindow): Visibility<T> {
    const { start, end } = this.range({ top, height });
    const first = this.indexAt(top);
    const last = this.indexAt(top + height - 1);
    return {
      first: this.rows[first]?.row,
      last: this.rows[last]?.row,
      firstOffset: top - this.top(first),
      isAtStart: top === 0,
      isAtEnd: top + height > this.end - 1,
      isAlmostAtStart: start === 0,
      isAlmostAtEnd: end === this.rows.length,
    };
  }

  /** How far that which was seen at `top` has moved since an earlier layout. */
  movedSince(earlier: RowLayout<T>, top: number): number {
    const first = earlier.indexAt(top + 1); // scroll positions are rounded
    if (this.rows === earlier.rows) return this.top(first) - earlier.top(first);
    // Some rows may be gone, and some may have gone elsewhere: the reader stays with the one that moved least.
    const moves = earlier.rows.slice(first, first + 10).flatMap(({ key }, i) => {
      const index = this.rows.findIndex((row) => row.key === key);
      return index < 0 ? [] : [this.top(index) - earlier.top(first + i)];
    });
    return moves.reduce((least, move) => (Math.abs(move) < Math.abs(least) ? move : least), moves[0] ?? 0);
  }

  /** The row at this height; above the list the first, below it the last. */
  private indexAt(y: number): number {
    let first = 0;
    let last = Math.max(0, this.rows.length - 1);
    while (first < last) {
      const middle = Math.ceil((first + last) / 2);
      if (this.top(middle) <= y) first = middle;
      else last = middle - 1;
    }
    return first;
  }
}

/** Adds the heights that differ from what was expected. */
export function learn(known: KnownHeights, measured: readonly (ListRow<unknown> & { readonly height: number })[]): KnownHeights {
  const kinds = new Map(known.kinds);
  const rows = new Map(known.rows);
  for (const { key, kind, height } of measured) {
    if (kinds.has(kind)) rows.set(key, height);
    else kinds.set(kind, height);
  }
  return { kinds, rows };
}
