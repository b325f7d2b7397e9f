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

/** What is seen of a table, with the rows and columns that are drawn around it. */
export interface VirtualTableVisibility<
  Row extends VirtualTableLine = VirtualTableLine,
  Column extends VirtualTableLine = VirtualTableLine,
> {
  readonly rows: readonly Row[];
  readonly columns: readonly Column[];
  /** The sizes that are in force, with the columns widened. */
  readonly contentGeometry: VirtualTableGeometry;
  readonly scrollTop: number;
  readonly scrollLeft: number;
  /** Brings the table back to this place, as part of a later view. */
  readonly scrollPosition: VirtualTableScrollPosition;
}
