/** Pixels above and below the window in which rows are drawn too. */
const padding = 300;

export interface ListRow<T> {
  readonly row: T;
  /** Identifies the row. */
  readonly key: unknown;
  /** Rows of one kind are expected to be equally high. */
  readonly kind: unknown;
}

/** The measured heights: one for each kind of row, and individual ones for rows that differ from the expected height. */
export interface KnownHeights {
  readonly kinds: ReadonlyMap<unknown, number>;
  readonly rows: ReadonlyMap<unknown, number>;
}

export const nothingKnown: KnownHeights = { kinds: new Map(), rows: new Map() };

/** Row indexes from `start` (inclusive) to `end` (exclusive). */
export interface RowRange {
  readonly start: number;
  readonly end: number;
}

/** A rendered row, with its height as far as known, and its distance from the previous rendered row. */
export interface DrawnRow<T> extends ListRow<T> {
  readonly height: number;
  readonly gap: number;
}

/** The rendered part of a list. */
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
  /** Whether the rendered rows reach the start, or the end, of the list. */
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
  /** The top of each row, followed by the end of the list. */
  private readonly tops: readonly number[];

  constructor(
    readonly rows: readonly ListRow<T>[],
    heights: KnownHeights,
    /** The height assumed for a row when no row of its kind has been measured. */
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

  /** The rows in the window and, unless `isHurried`, those near it. */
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

  /** How far the content that was at `top` in an earlier layout has moved. */
  movedSince(earlier: RowLayout<T>, top: number): number {
    const first = earlier.indexAt(top + 1); // scroll positions are rounded
    if (this.rows === earlier.rows) return this.top(first) - earlier.top(first);
    const found = earlier.rows.slice(first, first + 10).flatMap(({ key }, i) => {
      const index = this.rows.findIndex((row) => row.key === key);
      if (index < 0) return [];
      const isBesideSame = [-1, 1].some((step) => this.rows[index + step]?.key === earlier.rows[first + i + step]?.key);
      return { move: this.top(index) - earlier.top(first + i), isBesideSame };
    });
    // Rows may have been removed or reordered. One that has new neighbours on both sides has itself been moved: the first other one stays.
    const [kept = found.reduce((least, it) => (Math.abs(it.move) < Math.abs(least.move) ? it : least), found[0] ?? { move: 0 })] =
      found.filter((it) => it.isBesideSame);
    return kept.move;
  }

  /** The index of the row at this offset, clamped to the first and last row. */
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
