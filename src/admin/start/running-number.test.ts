/*
 * Checks the running number with fake timers: the first value appears at once, later ones are
 * counted up to, and 0 is jumped to.
 */
import { from, concatMap, delay, of, toArray, firstValueFrom } from 'rxjs';
import { runningNumber } from './running-number';

/**
 * Each pair is a number and the milliseconds to wait before it.
 */
const run = (...numbers: [number, number][]) =>
  firstValueFrom(
    from(numbers).pipe(
      concatMap(([number, after]) => of(number).pipe(delay(after))),
      runningNumber(),
      toArray(),
    ),
  );

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it.each<[string, [number, number][], number[]]>([
  ['shows the first number at once', [[12, 0]], [12]],
  [
    'runs to the next one',
    [
      [12, 0],
      [15, 0],
    ],
    [12, 13, 14, 15],
  ],
  [
    'jumps to 0, also while it runs',
    [
      [12, 0],
      [900, 0],
      [0, 1],
    ],
    [12, 0],
  ],
])('%s', async (_, numbers, expected) => {
  const shown = run(...numbers);
  // Longer than a full run, which takes one second.
  await vi.advanceTimersByTimeAsync(2000);
  // Several frames can show the same whole number, so repeats are dropped.
  expect([...new Set(await shown)]).toEqual(expected);
});
