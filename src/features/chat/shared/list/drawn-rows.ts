/** Rows of a list that are in the page: from the one with the index `from` up to the one before `to`. */
export interface Rows {
  readonly from: number;
  readonly to: number;
}

/** What the user sees of a list, in pixels from the start of its first row. */
export interface Window {
  readonly top: number;
  readonly height: number;
}

/** Adds all rows that are missing in the window. `heights` are those of all rows. */
export function fillWindow(heights: readonly number[], drawn: Rows, { top, height }: Window): Rows {
  const seen = rowsBetween(heights, top, top + height);
  if (contains(drawn, seen)) return drawn;
  return areApart(drawn, seen) ? seen : { from: Math.min(drawn.from, seen.from), to: Math.max(drawn.to, seen.to) };
}

/** So many pixels are added to an end in one frame, by whole rows: each message in them takes some milliseconds. */
const STEP = 100;

/** Adds a few rows: in the window, then up to two screens on each side of it. Takes away rows that are far from it. */
export function drawStep(heights: readonly number[], drawn: Rows, { top, height }: Window): Rows {
  const within = (screens: number) => rowsBetween(heights, top - screens * height, top + (1 + screens) * height);
  const seen = within(0);
  if (areApart(drawn, seen)) return { from: seen.from, to: Math.min(seen.to, stepAfter(heights, seen.from)) };
  const wanted = contains(drawn, seen) ? within(2) : seen;
  const allowed = within(4);
  if (contains(drawn, wanted) && contains(allowed, drawn)) return drawn;
  return {
    from: Math.max(allowed.from, Math.min(drawn.from, Math.max(wanted.from, stepBefore(heights, drawn.from)))),
    to: Math.min(allowed.to, Math.max(drawn.to, Math.min(wanted.to, stepAfter(heights, drawn.to)))),
  };
}

function stepAfter(heights: readonly number[], row: number): number {
  for (let size = 0; row < heights.length && size < STEP; row++) size += heights[row]!;
  return row;
}

function stepBefore(heights: readonly number[], row: number): number {
  for (let size = 0; row > 0 && size < STEP; row--) size += heights[row - 1]!;
  return row;
}

/** Finds the drawn rows again after the list has changed. Their number stays, because the last one may have moved to the new end. */
export function followRows<T extends { readonly trackBy: string }>(before: readonly T[], drawn: Rows, after: readonly T[]): Rows {
  const keys = new Set(before.slice(drawn.from, drawn.to).map(({ trackBy }) => trackBy));
  const first = after.findIndex(({ trackBy }) => keys.has(trackBy));
  if (first < 0) return { from: 0, to: 0 };
  const to = Math.min(after.length, first + drawn.to - drawn.from);
  // What is new at the start of the list is drawn at once, unless it is too much for one moment.
  return { from: drawn.from === 0 && first < 20 ? 0 : first, to };
}

/** At least one row, if there is any. */
function rowsBetween(heights: readonly number[], start: number, end: number): Rows {
  let position = 0;
  let from = heights.length - 1;
  let to = 0;
  for (const [index, height] of heights.entries()) {
    if (position >= end && to) break;
    position += height;
    if (position > start) from = Math.min(from, index);
    to = index + 1;
  }
  return { from: Math.max(0, from), to };
}

function areApart(a: Rows, b: Rows): boolean {
  return a.to < b.from || b.to < a.from || a.from === a.to;
}

function contains(outer: Rows, inner: Rows): boolean {
  return outer.from <= inner.from && outer.to >= inner.to;
}
