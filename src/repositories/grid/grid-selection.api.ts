import type { GridFilter } from './grid-state.api';

/**
 * The rows that the user has ticked, as bulk actions and exports send them: those with the ids, or all that match the filter but those with
 * the ids.
 */
export type GridSelection =
  | { readonly mode: 'PICKED'; readonly ids: readonly string[] }
  | { readonly mode: 'ALL_BUT'; readonly ids: readonly string[]; readonly filter?: GridFilter };

export const noSelection: GridSelection = { mode: 'PICKED', ids: [] };

export function isSelected({ mode, ids }: GridSelection, id: string): boolean {
  return ids.includes(id) === (mode === 'PICKED');
}

/** The number of selected rows, if so many match the filter. */
export function countSelected({ mode, ids }: GridSelection, total: number): number {
  return mode === 'PICKED' ? ids.length : total - ids.length;
}
