import type { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';
import type { DrawnColumn } from './table-columns';

/** How the user has arranged the columns of a table. Every column is in each part. */
export interface TableLayout {
  readonly columnOrder: string[];
  readonly columnVisibility: Record<string, boolean>;
  /** The widths in pixels. */
  readonly columnSizing: Record<string, number>;
}

export interface StoredLayout extends TableLayout {
  /** The languages of the event when it was stored. */
  readonly locales: readonly Locale[];
}

export function defaultLayout(columns: readonly DrawnColumn<never>[], isPhone: boolean): TableLayout {
  return {
    columnOrder: columns.map(({ id }) => id),
    columnVisibility: Object.fromEntries(columns.map(({ id, isHidden }) => [id, !isHidden])),
    columnSizing: Object.fromEntries(columns.map(({ id, width, phoneWidth }) => [id, (isPhone && phoneWidth) || width])),
  };
}

/**
 * The stored layout, where it still fits: columns that are gone are left out, and new ones are at their usual place. It is dropped if the
 * event has got other languages since.
 */
export function fittingLayout(stored: StoredLayout | undefined, locales: readonly Locale[], defaults: TableLayout): TableLayout {
  if (!stored) return defaults;
  try {
    if (stored.locales.join() !== locales.join()) {
      log.warn('ignoring grid prefs locale mismatch', stored.locales);
      return defaults;
    }
    const isKnown = (id: string) => defaults.columnOrder.includes(id);
    const columnOrder = [...new Set(stored.columnOrder)].filter(isKnown);
    defaults.columnOrder.forEach((id, i) => {
      if (!columnOrder.includes(id)) columnOrder.splice(i, 0, id);
    });
    return {
      columnOrder,
      columnVisibility: merged(defaults.columnVisibility, stored.columnVisibility),
      columnSizing: merged(defaults.columnSizing, stored.columnSizing),
    };
  } catch (error) {
    log.warn('ignoring invalid grid prefs', `${error}`);
    return defaults;
  }
}

export function isSameLayout(a: TableLayout, b: TableLayout): boolean {
  return (
    a.columnOrder.join() === b.columnOrder.join() &&
    a.columnOrder.every((id) => a.columnVisibility[id] === b.columnVisibility[id] && a.columnSizing[id] === b.columnSizing[id])
  );
}

/** The defaults with the stored values of the same type. */
function merged<T>(defaults: Record<string, T>, stored: Record<string, T>): Record<string, T> {
  return Object.fromEntries(
    Object.entries(defaults).map(([id, value]) => [id, typeof stored[id] === typeof value ? (stored[id] as T) : value]),
  );
}
