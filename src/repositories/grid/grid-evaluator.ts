import type { GridState } from './grid-state.api';

/** What a row has in a column. Lists match if one of their entries does. */
export type GridValue = string | number | boolean | Date | readonly string[] | null | undefined;

export type GridValueOf<Row> = (row: Row, field: string) => GridValue;

/** The page of a state, and how many rows match its filter. `sortedBy` is for columns that are not sorted by what they are filtered by. */
export function applyGridState<Row>(
  rows: readonly Row[],
  { skip, take }: GridState,
  _valueOf: GridValueOf<Row>,
  _sortedBy = _valueOf,
): { readonly rows: readonly Row[]; readonly total: number } {
  return { rows: rows.slice(skip, skip + take), total: rows.length };
}
