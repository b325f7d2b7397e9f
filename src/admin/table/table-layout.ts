import type { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';
import type { DrawnColumn } from './table-columns';

/** How the user has arranged the columns of a table. Every column is in each part, as may be those of other tables with the same key. */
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
 * The stored layout, where it still fits: new columns are at their usual place. It is dropped if the event has got other languages since.
 */
export function fittingLayout(stored: StoredLayout | undefined, locales: readonly Locale[], defaults: TableLayout): TableLayout {
  if (!stored) return defaults;
  try {
    if (stored.locales.join() !== locales.join()) {
      log.warn('ignoring grid prefs locale mismatch', stored.locales);
      return defaults;
    }
    const columnOrder = [...new Set(stored.columnOrder)];
    defaults.columnOrder.forEach((id, i) => {
      if (columnOrder.includes(id)) return;
      const next = ownOrder(columnOrder, defaults)[i];
      columnOrder.splice(next === undefined ? columnOrder.length : columnOrder.indexOf(next), 0, id);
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

/** The columns of this table are as they are at first. */
export function isDefaultLayout(layout: TableLayout, defaults: TableLayout): boolean {
  return (
    ownOrder(layout.columnOrder, defaults).join() === defaults.columnOrder.join() &&
    defaults.columnOrder.every(
      (id) => layout.columnVisibility[id] === defaults.columnVisibility[id] && layout.columnSizing[id] === defaults.columnSizing[id],
    )
  );
}

/** Without the columns that only other tables have. */
function ownOrder(order: readonly string[], { columnOrder }: TableLayout): readonly string[] {
  return order.filter((id) => columnOrder.includes(id));
}

/** The stored values, but the defaults where those have another type. */
function merged<T>(defaults: Record<string, T>, stored: Record<string, T>): Record<string, T> {
  const fitting = Object.entries(stored).filter(([id, value]) => !(id in defaults) || typeof value === typeof defaults[id]);
  return { ...defaults, ...Object.fromEntries(fitting) };
}
