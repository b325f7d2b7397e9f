import { applyGridState, type GridValue } from '../../src/repositories/grid/grid-evaluator';
import type { GridState } from '../../src/repositories/grid/grid-state.api';
import { refuse } from '../server/protocol';

/** What the records have in the columns of a table, by the names that the table's state uses. */
export type GridFields<R, Column extends string = string> = Readonly<Record<Column, (record: R) => GridValue>>;

/**
 * One page of a table, and the reply's paging fields. Columns that are filtered by a key but sorted by its label have the label in `labels`.
 */
export function gridPageOf<R>(records: readonly R[], state: GridState, fields: GridFields<R>, labels: GridFields<R> = {}) {
  const valueOf = (record: R, field: string) => {
    const read = fields[field];
    if (!read) throw refuse('BAD_REQUEST');
    return read(record);
  };
  const { rows: page, total } = applyGridState(
    records,
    state,
    valueOf,
    (record, field) => labels[field]?.(record) ?? valueOf(record, field),
  );
  return { page, rest: { total, more: state.skip + page.length < total } };
}
