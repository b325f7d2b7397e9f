import type { GridFilter } from './grid-state.api';

/**
 * The rows that the user has ticked, as bulk actions and exports send them: those with the ids, or all that match the filter but those with
 * the ids.
 */
export type GridSelection =
  | { readonly mode: 'PICKED'; readonly ids: readonly string[] }
  | { readonly mode: 'ALL_BUT'; readonly ids: readonly string[]; readonly filter?: GridFilter };

/** The options of organisers' exports. */
export interface OrgExportOptions {
  /** The ids of the chosen records, or which of a table are not chosen; without it, the file has all. */
  readonly selection?: readonly string[] | Extract<GridSelection, { readonly mode: 'ALL_BUT' }>;
}

export function exportOptions(selection?: GridSelection): OrgExportOptions {
  return { selection: selection?.mode === 'PICKED' ? selection.ids : selection };
}

export const noSelection: GridSelection = { mode: 'PICKED', ids: [] };

export function isSelected({ mode, ids }: GridSelection, id: string): boolean {
  return ids.includes(id) === (mode === 'PICKED');
}

export function isAnySelected({ mode, ids }: GridSelection): boolean {
  return mode === 'ALL_BUT' || ids.length > 0;
}

/** The number of selected rows, if so many match the filter. */
export function countSelected({ mode, ids }: GridSelection, total: number): number {
  return mode === 'PICKED' ? ids.length : total - ids.length;
}
