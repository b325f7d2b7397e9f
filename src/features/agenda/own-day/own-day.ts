import type { Period } from '@core/time/period.api';
import type { AgendaEntry } from '../shared/calendars/agenda-entry';
import { type BusyTimes, isClash, plannedOnDaysOf } from '../shared/busy-times';

export interface OwnDayRow {
  /** Undefined for the proposed time itself. */
  readonly entry?: AgendaEntry;
  readonly period: Period;
  /** It is at the same time as what is proposed. */
  readonly isClash: boolean;
}

const FEW = 3;

/** What the user has on the days of a proposed time, with that time among it. Whole days come first. */
export function ownDay(proposed: Period, planned: BusyTimes<AgendaEntry>, exceptEventId?: string): readonly OwnDayRow[] {
  const others = plannedOnDaysOf(proposed, planned, exceptEventId).map((entry) => {
    return { entry, period: entry.period, isClash: isClash(entry.period, proposed) };
  });
  return [{ period: proposed, isClash: false }, ...others].sort((a, b) => compare(a.period, b.period));
}

/** Of a full day, what matters most: the proposed time, what clashes with it, and what is next to it. */
export function fewOf(rows: readonly OwnDayRow[]): readonly OwnDayRow[] {
  const at = rows.findIndex(({ entry }) => !entry);
  const distances = rows.map((row, i) => [row, Math.abs(i - at) + (row.isClash || i === at ? 0 : rows.length)] as const);
  const nearest = new Set(
    distances
      .sort(([, a], [, b]) => a - b)
      .slice(0, FEW)
      .map(([row]) => row),
  );
  return rows.filter((row) => nearest.has(row));
}

function compare(a: Period, b: Period): number {
  return Number(a.isTimed) - Number(b.isTimed) || a.start.getTime() - b.start.getTime() || a.end.getTime() - b.end.getTime();
}
