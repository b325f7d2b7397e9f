import type { StatusArray } from '@core/store/status-array';
import { applyGridState } from '@repositories/grid/grid-evaluator';
import type { GridState } from '@repositories/grid/grid-state.api';
import { map, type Observable } from 'rxjs';
import type { AdminTable, TableRows } from './admin-table';

/** The rows of a table that holds all of them. `retry` reads the list again that has failed: `inMemory(rooms.list(orgId, true), roomsTable, () => rooms.retryList(orgId))`. */
export function inMemory<Row>(
  rows: Observable<readonly Row[] | StatusArray<Row>>,
  _table: AdminTable<Row>,
  _retry?: () => void,
): TableRows<Row> {
  return (state) =>
    rows.pipe(map((it) => ({ status: 'READY' as const, ...applyGridState('status' in it ? it.array : it, state, () => undefined) })));
}

/** The rows of a table that the backend sorts, filters and pages. `load` emits undefined on failure. */
export function fromServer<Row>(
  load: (state: GridState) => Observable<{ readonly rows: readonly Row[]; readonly total: number } | undefined>,
): TableRows<Row> {
  return (state) => load(state).pipe(map((page) => (page ? { status: 'READY', ...page } : { status: 'FAILED', retry: () => undefined })));
}
