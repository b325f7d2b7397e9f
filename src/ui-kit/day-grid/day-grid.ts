import { Day } from '@core/time/day.api';

const DAYS = 7;
/** Enough for every month. */
const WEEKS = 6;

/** From one cell of the grid to another, counted row by row from 0. They may lie outside. */
export interface CellSpan {
  readonly first: number;
  readonly last: number;
  /** Not chosen yet. */
  readonly isDrawn?: boolean;
}

/** The part of a span that lies in one week. */
export interface DayBox extends CellSpan {
  /** Keeps overlapping spans from covering each other. */
  readonly shift: Shift;
}

/** In the order in which they are preferred. */
const shifts = [0, -1, 1] as const;
type Shift = (typeof shifts)[number];

export function monthOf({ year, month }: Day): Day {
  return new Day(year, month, 1);
}

/** The weeks that show a month. `firstWeekday` is 0 for Sunday. */
export function weeksOf(month: Day, firstWeekday: number): readonly (readonly Day[])[] {
  const first = Day.makeFutureDay(month, -columnOf(month, firstWeekday));
  return Array.from({ length: WEEKS }, (_, week) => Array.from({ length: DAYS }, (_, day) => Day.makeFutureDay(first, week * DAYS + day)));
}

/** Where a key leads from a day. */
export function dayByKey(key: string, day: Day, firstWeekday: number): Day | undefined {
  const column = columnOf(day, firstWeekday);
  const steps = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -DAYS, ArrowDown: DAYS, Home: -column, End: DAYS - 1 - column }[key];
  if (steps !== undefined) return Day.makeFutureDay(day, steps);
  const months = { PageUp: -1, PageDown: 1 }[key];
  return months === undefined ? undefined : day.monthsLater(months);
}

/** The cell at a point, measured from the corner of the first one; none outside the grid. */
export function cellAt(x: number, y: number, { width, height }: { readonly width: number; readonly height: number }): number | undefined {
  if (x < 0 || y < 0 || x >= width || y >= height) return undefined;
  return Math.floor((y / height) * WEEKS) * DAYS + Math.floor((x / width) * DAYS);
}

/** The boxes in each week. */
export function boxesOf(spans: readonly CellSpan[]): readonly (readonly DayBox[])[] {
  const weeks: DayBox[][] = Array.from({ length: WEEKS }, () => []);
  for (const { first, last, isDrawn } of spans) {
    const below = weeks.flat().filter((it) => it.first <= last && it.last >= first);
    const count = (shift: Shift) => below.filter((it) => it.shift === shift).length;
    const shift = shifts.reduce((best, it) => (count(it) < count(best) ? it : best));
    weeks.forEach((boxes, week) => {
      const box = { first: Math.max(first, week * DAYS), last: Math.min(last, week * DAYS + DAYS - 1), shift, isDrawn };
      if (box.first <= box.last) boxes.push(box);
    });
  }
  return weeks;
}

function columnOf(day: Day, firstWeekday: number): number {
  return (new Date(day.valueOf()).getUTCDay() - firstWeekday + DAYS) % DAYS;
}
