/** Sizes in pixels. */
export interface VirtualTableGeometry {
  readonly cellWidth: number;
  readonly cellHeight: number;
  /** The width of the column of row headers; 0 without one. */
  readonly headerWidth: number;
  /** The height of the row of column headers; 0 without one. */
  readonly headerHeight: number;
}

/** A row or a column: its position in the whole table, and whatever its templates need. */
export interface VirtualTableLine {
  readonly index: number;
}

/** A rectangle over the cells, in cells. Fractions are allowed, and a size of 0 for a line. */
export interface VirtualTableOverlay {
  /** Identifies the overlay, also when it moves. */
  readonly trackBy: string;
  readonly row: number;
  readonly column: number;
  readonly width: number;
  readonly height: number;
}

export interface VirtualTableView<
  Row extends VirtualTableLine = VirtualTableLine,
  Column extends VirtualTableLine = VirtualTableLine,
  Overlay extends VirtualTableOverlay = VirtualTableOverlay,
> {
  /** If the columns don't fill the window, the table widens them. */
  readonly geometry: VirtualTableGeometry;
  readonly rows: readonly Row[];
  readonly columns: readonly Column[];
  /** In the order in which the keyboard visits them. Those that take no focus come first (below the others) or last (above them). */
  readonly overlays: readonly Overlay[];
  /** How many rows and columns around the window are drawn too; 1 by default. */
  readonly extraRows?: number;
  readonly extraColumns?: number;
  /** Where to scroll to. The table does so once for each object. */
  readonly scrollPosition?: VirtualTableScrollPosition;
}

/** Gives one row and one column their distance from the headers, in pixels. */
export interface VirtualTableScrollPosition {
  rowOffset(row: VirtualTableLine): number | undefined;
  columnOffset(column: VirtualTableLine): number | undefined;
}

/** What is seen of a table. */
export class VirtualTableVisibility<Row extends VirtualTableLine = VirtualTableLine, Column extends VirtualTableLine = VirtualTableLine> {
  constructor(
    /** The rows and columns in the window, and those that are drawn around it. */
    readonly rows: readonly Row[],
    readonly columns: readonly Column[],
    /** The sizes that are in force, with the columns widened. */
    readonly contentGeometry: VirtualTableGeometry,
    readonly scrollTop: number,
    readonly scrollLeft: number,
    /** The table stands where its `scrollPosition` has led, or as near to that as it reaches. */
    readonly isAnchored = false,
  ) {}

  /** Brings the table back to this place, as part of a later view. */
  get scrollPosition(): VirtualTableScrollPosition {
    const { cellWidth, cellHeight } = this.contentGeometry;
    const row = this.rows[0];
    const column = this.columns[0];
    if (!row || !column) return { rowOffset: () => undefined, columnOffset: () => undefined };
    const top = row.index * cellHeight - this.scrollTop;
    const left = column.index * cellWidth - this.scrollLeft;
    return {
      rowOffset: ({ index }) => (index === row.index ? top : undefined),
      columnOffset: ({ index }) => (index === column.index ? left : undefined),
    };
  }
}

/** The part of a table that is seen, in pixels, with the headers. */
export interface TableWindow {
  readonly top: number;
  readonly left: number;
  readonly width: number;
  readonly height: number;
}

/** Indexes from `start` (inclusive) to `end` (exclusive). */
export interface LineRange {
  readonly start: number;
  readonly end: number;
}

/** The sizes for a window of this width, which the columns fill. */
export function stretched({ geometry, columns }: VirtualTableView, width: number): VirtualTableGeometry {
  const cellWidth = Math.max(geometry.cellWidth, (width - geometry.headerWidth) / Math.max(1, columns.length));
  return { ...geometry, cellWidth };
}

/** The size of the whole table with its headers, in pixels. */
export function tableSize(
  { rows, columns }: VirtualTableView,
  { cellWidth, cellHeight, headerWidth, headerHeight }: VirtualTableGeometry,
): { readonly width: number; readonly height: number } {
  return { width: headerWidth + columns.length * cellWidth, height: headerHeight + rows.length * cellHeight };
}

export function rowsInView(
  view: VirtualTableView,
  { cellHeight, headerHeight }: VirtualTableGeometry,
  { top, height }: TableWindow,
): LineRange {
  return linesInView(top / cellHeight, (height - headerHeight) / cellHeight, view.rows.length, view.extraRows);
}

export function columnsInView(
  view: VirtualTableView,
  { cellWidth, headerWidth }: VirtualTableGeometry,
  { left, width }: TableWindow,
): LineRange {
  return linesInView(left / cellWidth, (width - headerWidth) / cellWidth, view.columns.length, view.extraColumns);
}

function linesInView(first: number, shown: number, count: number, extra = 1): LineRange {
  if (shown <= 0) return { start: 0, end: 0 };
  const clamp = (index: number) => Math.max(0, Math.min(count, index));
  return { start: clamp(Math.floor(first) - extra), end: clamp(Math.ceil(first + shown) + extra) };
}

/** The overlays over these rows and columns, and the one with the focus, with its neighbours, which the keyboard visits next. */
export function overlaysInView<Overlay extends VirtualTableOverlay>(
  overlays: readonly Overlay[],
  rows: LineRange,
  columns: LineRange,
  focused?: string,
): readonly Overlay[] {
  const focusedIndex = focused === undefined ? NaN : overlays.findIndex(({ trackBy }) => trackBy === focused);
  const isOver = (start: number, size: number, lines: LineRange) => start < lines.end && start + size >= lines.start;
  return overlays.filter(
    ({ row, column, width, height }, i) => Math.abs(i - focusedIndex) <= 1 || (isOver(row, height, rows) && isOver(column, width, columns)),
  );
}

/** Where the table scrolls to for the view's anchor; a direction without an anchor stays as it is. */
export function anchoredOffsets(
  { rows, columns, scrollPosition }: VirtualTableView,
  { cellWidth, cellHeight }: VirtualTableGeometry,
): { readonly top?: number; readonly left?: number } {
  return {
    top: anchoredOffset(rows, cellHeight, (row) => scrollPosition?.rowOffset(row)),
    left: anchoredOffset(columns, cellWidth, (column) => scrollPosition?.columnOffset(column)),
  };
}

function anchoredOffset(
  lines: readonly VirtualTableLine[],
  size: number,
  offsetOf: (line: VirtualTableLine) => number | undefined,
): number | undefined {
  for (const line of lines) {
    const offset = offsetOf(line);
    if (offset !== undefined) return line.index * size - offset;
  }
  return undefined;
}
