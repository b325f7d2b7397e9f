/** How a table compares a column with a value. ISEMPTY and ISNOTEMPTY need none. */
export type GridOperator =
  'eq' | 'neq' | 'contains' | 'doesnotcontain' | 'startswith' | 'endswith' | 'gt' | 'gte' | 'lt' | 'lte' | 'isempty' | 'isnotempty';

export interface GridCondition {
  readonly field: string;
  readonly operator: GridOperator;
  readonly value: string | number | boolean | null;
}

export interface GridFilter {
  readonly logic: 'and' | 'or';
  readonly filters: readonly (GridFilter | GridCondition)[];
}

export interface GridSort {
  readonly field: string;
  readonly dir: 'asc' | 'desc';
}

/** Which rows a table shows, and in which order. Servers and tables in memory take the same. */
export interface GridState {
  /** The index of the page's first row. */
  readonly skip: number;
  /** The number of rows in a page. */
  readonly take: number;
  readonly sort: readonly GridSort[];
  readonly filter?: GridFilter;
}

export const PAGE_SIZE = 50;
export const firstPage: GridState = { skip: 0, take: PAGE_SIZE, sort: [] };
