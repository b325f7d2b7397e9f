/*
 * Checks with plain numbers which rows are drawn, where they lie, what is reported as seen and how
 * far content moves when the list changes. Most cases share one layout of 100 rows, each 50 pixels
 * high, so row n begins at n * 50 and the list ends at 5000.
 */
import { learn, type ListRow, nothingKnown, RowLayout } from './row-layout';

const row = (key: number, kind = 'session'): ListRow<string> => ({ row: `row ${key}`, key, kind });
const rows = Array.from({ length: 100 }, (_, i) => row(i));
const heights = { kinds: new Map([['session', 50]]), rows: new Map<unknown, number>() };
const layout = new RowLayout(rows, heights, 100);

// In the middle, 300 pixels are added on both sides: 2000 - 300 = 1700 is row 34, and 2000 + 400 +
// 300 = 2700 is row 54, so `end` is 55. Unknown heights count as 100 each.
it.each([
  ['at the start', layout, 0, { start: 0, end: 15, above: 0, after: 4250 }],
  ['in the middle', layout, 2000, { start: 34, end: 55, above: 1700, after: 2250 }],
  ['at the end', layout, 4600, { start: 86, end: 100, above: 4300, after: 0 }],
  ['with unknown heights', new RowLayout(rows, nothingKnown, 100), 2000, { start: 17, end: 28, above: 1700, after: 7200 }],
  ['of nothing', new RowLayout([], heights, 100), 0, { start: 0, end: 0, above: undefined, after: 0 }],
])('draws the rows near the window %s', (_, list, top, expected) => {
  const { start, end, rows: drawn, after } = list.slice(list.range({ top, height: 400 }));
  expect({ start, end, above: drawn[0]?.gap, after }).toEqual(expected);
  expect(drawn.slice(1).every(({ gap }) => gap === 0)).toBe(true);
});

// Row 3 lies at 150 and ends at 200, which leaves 1500 to row 34. Row 70 lies at 3500, 750 below
// the end of row 54.
it.each([
  [3, [150, 1500, 0]],
  [70, [1700, 0, 750]],
])('keeps the focused row %i in the page, at its place', (focused, gaps) => {
  const { rows: drawn, after } = layout.slice({ start: 34, end: 55 }, focused);
  expect(drawn).toHaveLength(22);
  expect([drawn[0]!.gap, drawn[1]!.gap, drawn[21]!.gap]).toEqual(gaps);
  expect(drawn.reduce((sum, { gap, height }) => sum + gap + height, after)).toBe(5000);
});

// The first height of a kind becomes the expected one, so row 2 with 90 is kept individually and
// row 4 gets 70.
it('expects of every row the height of its kind, unless it was seen to differ', () => {
  const mixed = [row(0, 'day'), row(1), row(2), row(3, 'day'), row(4)];
  const known = learn(nothingKnown, [
    { ...mixed[0]!, height: 30 },
    { ...mixed[1]!, height: 70 },
    { ...mixed[2]!, height: 90 },
  ]);
  const { rows: drawn } = new RowLayout(mixed, known, 100).slice({ start: 0, end: 5 });
  expect(drawn.map(({ height }) => height)).toEqual([30, 70, 90, 30, 70]);
});

it('says what is seen', () => {
  const middle = { isAtStart: false, isAtEnd: false, isAlmostAtStart: false, isAlmostAtEnd: false };
  // The last visible pixel is 2020 + 400 - 1 = 2419, which is in row 48.
  expect(layout.visibility({ top: 2020, height: 400 })).toEqual({ ...middle, first: 'row 40', last: 'row 48', firstOffset: 20 });
  expect(layout.visibility({ top: 200, height: 400 })).toMatchObject({ ...middle, isAlmostAtStart: true });
  expect(layout.visibility({ top: 4600, height: 400 })).toMatchObject({ isAtEnd: true, isAlmostAtEnd: true, last: 'row 99' });
});

describe('keeps the place of a reader', () => {
  // At 2010, row 40 is the first that is seen, 10 pixels of it above the window.
  const after = (changed: readonly ListRow<string>[], known = heights) => new RowLayout(changed, known, 100).movedSince(layout, 2010);

  // A row that has lost both neighbours was itself moved and is passed over. When row 40 goes to
  // the top, row 41 decides, and it has stayed at 2050.
  it.each([
    ['rows come in above', [row(200), row(201), ...rows], 100],
    ['rows above go', rows.slice(10), -500],
    ['the first row that is seen goes', rows.filter(({ key }) => key !== 40), -50],
    ['the first row that is seen moves to the top', [row(40), ...rows.filter(({ key }) => key !== 40)], 0],
    ['a row that is seen moves to the top', [row(43), ...rows.filter(({ key }) => key !== 43)], 50],
    ['rows come in below the first row that is seen', [...rows.slice(0, 41), row(200), row(201), ...rows.slice(41)], 0],
    ['a row from below moves to the top', [row(90), ...rows.filter(({ key }) => key !== 90)], 50],
    ['all rows are others', [row(200), row(201)], 0],
  ])('when %s', (_, changed, move) => expect(after(changed)).toBe(move));

  // The same array of rows is compared by row 40 alone: 30 more pixels in row 39 push it down,
  // while its own height does not change its top.
  it('when a row above turns out to be higher', () => {
    expect(after(rows, { ...heights, rows: new Map([[39, 80]]) })).toBe(30);
    expect(after(rows, { ...heights, rows: new Map([[40, 80]]) })).toBe(0);
  });
});
