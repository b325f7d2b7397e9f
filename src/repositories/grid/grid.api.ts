import type { GridState } from './grid-state.api';

/**
 * The calls for tables that the backend sorts, filters and pages take this, and reply with the records of the page and `GridRest`. The table
 * itself says when they fail, so they are `isBackground`.
 */
export interface GridRequest {
  readonly orgId: string;
  readonly state: GridState;
}

export interface GridRest {
  /** The number of rows that match the filter, on all pages. */
  readonly total: number;
  readonly more: boolean;
}
