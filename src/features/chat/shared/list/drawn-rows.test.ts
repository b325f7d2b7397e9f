import { drawStep, fillWindow, followRows, type Rows } from './drawn-rows';

const heights = Array.from({ length: 100 }, () => 50);
const window = (top: number) => ({ top, height: 500 });

it.each<[string, Rows, number, Rows]>([
  ['nothing is drawn', { from: 0, to: 0 }, 0, { from: 0, to: 10 }],
  ['all is drawn', { from: 0, to: 30 }, 400, { from: 0, to: 30 }],
  ['a part is missing', { from: 0, to: 12 }, 200, { from: 0, to: 14 }],
  ['the user has jumped', { from: 0, to: 30 }, 4000, { from: 80, to: 90 }],
  ['the user is past the last row', { from: 80, to: 100 }, 6000, { from: 80, to: 100 }],
])('fills the window when %s', (_, drawn, top, expected) => {
  expect(fillWindow(heights, drawn, window(top))).toEqual(expected);
});

it('draws the window and what is around it in steps, and takes away what is far from it', () => {
  const steps: Rows[] = [{ from: 0, to: 20 }];
  for (let i = 0; i < 20; i++) steps.push(drawStep(heights, steps.at(-1)!, window(2000)));
  expect(steps.slice(1, 8)).toEqual([
    { from: 40, to: 42 },
    { from: 40, to: 44 },
    { from: 40, to: 46 },
    { from: 40, to: 48 },
    { from: 40, to: 50 },
    { from: 38, to: 52 },
    { from: 36, to: 54 },
  ]);
  expect(steps.at(-1)).toEqual({ from: 20, to: 70 });
  expect(drawStep(heights, { from: 0, to: 60 }, window(2500))).toEqual({ from: 10, to: 62 });
});

it.each<[string, string, Rows, string, Rows]>([
  ['new rows at the start', 'abcdef', { from: 0, to: 3 }, 'xyabcdef', { from: 0, to: 5 }],
  ['new rows at the start, which is not drawn', 'abcdef', { from: 2, to: 4 }, 'xyabcdef', { from: 4, to: 6 }],
  ['too many new rows for one moment', 'ab', { from: 0, to: 2 }, 'cdefghijklmnopqrstuvwxyzab', { from: 24, to: 26 }],
  ['new rows at the end', 'abc', { from: 0, to: 3 }, 'abcde', { from: 0, to: 3 }],
  ['a last row that stays the last', 'abcz', { from: 1, to: 4 }, 'abcdefz', { from: 1, to: 4 }],
  ['a row that is gone', 'abcdef', { from: 2, to: 5 }, 'abdef', { from: 2, to: 5 }],
  ['other rows', 'abc', { from: 0, to: 3 }, 'xyz', { from: 0, to: 0 }],
])('follows %s', (_, before, drawn, after, expected) => {
  const rows = (keys: string) => [...keys].map((trackBy) => ({ trackBy }));
  expect(followRows(rows(before), drawn, rows(after))).toEqual(expected);
});
