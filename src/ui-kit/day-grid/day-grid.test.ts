/*
 * Checks the grid's arithmetic without a component: the days shown, the steps of the keys, the
 * cell at a point and the layout of boxes.
 */
import { Day } from '@core/time/day.api';
import { boxesOf, cellAt, dayByKey, weeksOf } from './day-grid';

/**
 * Numbered as in `Date.getUTCDay`.
 */
const SUNDAY = 0;
const MONDAY = 1;

it.each([
  ['begins in the first cell', '2026-06-01', MONDAY, '2026-06-01', '2026-07-12'],
  ['begins in the last column', '2026-08-01', SUNDAY, '2026-07-26', '2026-09-05'],
  ['begins in the first cell of four weeks', '2027-02-01', MONDAY, '2027-02-01', '2027-03-14'],
])('shows a month that %s', (_, month, firstWeekday, first, last) => {
  // Always six weeks, even for February 2027, which would fit into four.
  const days = weeksOf(Day.fromString(month), firstWeekday).flat();
  expect([days.length, `${days[0]}`, `${days.at(-1)}`]).toEqual([42, first, last]);
});

// The day is in column 4 of a week from Monday, so Home goes back 4 days and End goes on 2. PageUp
// stops at 30 June, as there is no 31st.
it.each([
  ['ArrowLeft', '2026-07-30'],
  ['ArrowRight', '2026-08-01'],
  ['ArrowUp', '2026-07-24'],
  ['ArrowDown', '2026-08-07'],
  ['Home', '2026-07-27'],
  ['End', '2026-08-02'],
  ['PageUp', '2026-06-30'],
  ['PageDown', '2026-08-31'],
  ['Enter', 'undefined'],
])('%s leads from the last Friday of July to %s', (key, day) => {
  expect(`${dayByKey(key, new Day(2026, 6, 31), MONDAY)}`).toBe(day);
});

// Cells are 50 wide and 40 high. The right and lower edges are already outside.
it.each([
  [0, 0, 0],
  [49.9, 40, 7],
  [349, 239, 41],
  [350, 100, undefined],
  [100, 240, undefined],
  [-1, 100, undefined],
  [100, -1, undefined],
])('at %d, %d is cell %s', (x, y, cell) => {
  expect(cellAt(x, y, { width: 350, height: 240 })).toBe(cell);
});

// In the last case, 3 to 8 meets two unshifted boxes and two shifted up, so it goes down.
it.each<[string, [number, number][], string[]]>([
  ['in each of their weeks', [[5, 15]], ['5-6', '7-13', '14-15']],
  ['as far as they are shown', [[-3, 1], [40, 50], [42, 43]], ['0-1', '40-41']], // prettier-ignore
  ['apart when they overlap', [[1, 3], [3, 5], [2, 4], [3, 3]], ['1-3', '3-5 up', '2-4 down', '3-3']], // prettier-ignore
  ['side by side when they do not', [[1, 2], [3, 5]], ['1-2', '3-5']], // prettier-ignore
  ['where the fewest boxes are', [[1, 9], [2, 3], [8, 9], [3, 8]], ['1-6', '2-3 up', '3-6 down', '7-9', '8-9 up', '7-8 down']], // prettier-ignore
])('draws boxes for several days %s', (_, spans, expected) => {
  const boxes = boxesOf(spans.map(([first, last]) => ({ first, last }))).flat();
  expect(boxes.map(({ first, last, shift }) => `${first}-${last}${shift ? (shift < 0 ? ' up' : ' down') : ''}`)).toEqual(expected);
});
