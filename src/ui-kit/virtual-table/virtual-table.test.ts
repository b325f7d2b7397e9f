/*
 * Checks the arithmetic that decides which cells and overlays a virtual table draws and where it
 * scrolls, on plain objects without rendering. The cases share one view of 200 rows and 30
 * columns, and spread it into a copy where they need other columns or an anchor.
 */
import {
  anchoredOffsets,
  columnsInView,
  overlaysInView,
  rowsInView,
  stretched,
  type VirtualTableLine,
  type VirtualTableView,
  VirtualTableVisibility,
} from './virtual-table';

const lines = (count: number): readonly VirtualTableLine[] => Array.from({ length: count }, (_, index) => ({ index }));
const geometry = { cellWidth: 100, cellHeight: 50, headerWidth: 80, headerHeight: 40 };
const view: VirtualTableView = { geometry, rows: lines(200), columns: lines(30), overlays: [] };

// In the middle, 2510 / 50 = 50.2 and 12 rows fit below the header, so rows 50 to 62 show; one
// extra on each side gives 49 to 64, end exclusive. At the end, the extra row is clamped to the
// count.
it.each([
  ['at the start', 0, 0, [0, 13], [0, 8]],
  ['in the middle, with parts of cells at both edges', 2510, 1250, [49, 64], [11, 21]],
  ['at the end', 9400, 2300, [187, 200], [22, 30]],
])('draws the cells in and around the window %s', (_, top, left, rows, columns) => {
  const window = { top, left, width: 780, height: 640 };
  const range = ([start, end]: number[]) => ({ start, end });
  expect(rowsInView(view, geometry, window)).toEqual(range(rows));
  expect(columnsInView(view, geometry, window)).toEqual(range(columns));
});

it('widens the columns only if they leave a part of the window empty', () => {
  expect(stretched(view, 780)).toEqual(geometry);
  // The header leaves 700 pixels, and 700 / 4 = 175.
  expect(stretched({ ...view, columns: lines(4) }, 780)).toEqual({ ...geometry, cellWidth: 175 });
});

describe('overlays', () => {
  const overlay = (trackBy: string, row: number, column: number, height = 1) => ({ trackBy, row, column, width: 1, height });
  const overlays = [
    overlay('far above', 2, 5),
    overlay('reaching in from above', 2, 5, 12),
    overlay('inside', 12, 5),
    overlay('a line', 12.5, 5, 0),
    overlay('to the right', 12, 20),
    overlay('below', 40, 5),
    overlay('far below', 60, 5),
  ];
  const shown = (focused?: string) =>
    overlaysInView(overlays, { start: 10, end: 20 }, { start: 4, end: 8 }, focused).map(({ trackBy }) => trackBy);

  it('are drawn if any part of them is near the window', () => {
    // The second overlay spans rows 2 to 14, past the start at 10.
    expect(shown()).toEqual(['reaching in from above', 'inside', 'a line']);
  });

  it('stay in the page around the one with the focus, so that Tab leads to them', () => {
    // Neighbours count by position in the list, wherever they lie.
    expect(shown('below')).toEqual(['reaching in from above', 'inside', 'a line', 'to the right', 'below', 'far below']);
  });
});

describe('a place in the table', () => {
  const seen = (rows: readonly VirtualTableLine[]) => new VirtualTableVisibility(rows, view.columns.slice(11, 21), geometry, 2510, 1250);

  it('is found again by its anchor', () => {
    // Row 49 starts at 2450, so its offset is -60, and 2450 + 60 leads back to 2510.
    const { scrollPosition } = seen(view.rows.slice(49, 64));
    expect(anchoredOffsets({ ...view, scrollPosition }, geometry)).toEqual({ top: 2510, left: 1250 });
  });

  it('is unknown if nothing was drawn', () => {
    // Without rows, the columns give no anchor either; `toEqual` ignores the undefined properties.
    expect(anchoredOffsets({ ...view, scrollPosition: seen([]).scrollPosition }, geometry)).toEqual({});
  });
});
