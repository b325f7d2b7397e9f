import { Locale } from '@core/locale/locale.api';
import { StatusArray } from '@core/store/status-array';
import { applyGridState, type GridValueOf, sortRows } from '@repositories/grid/grid-evaluator';
import type { GridPage } from '@repositories/grid/grid-page';
import type { GridState } from '@repositories/grid/grid-state.api';
import { BehaviorSubject, concatMap, defer, map, merge, NEVER, type Observable, startWith, switchMap } from 'rxjs';
import type { AdminTable, TablePage, TableRows } from './admin-table';

/**
 * The rows of a table that has all of them: `inMemory(rooms.list(orgId, true), roomsTable, () => rooms.retryList(orgId))`. `retry` reads a
 * list again that has failed.
 */
export function inMemory<Row>(
  rows: Observable<readonly Row[] | StatusArray<Row>>,
  { columns }: Pick<AdminTable<Row>, 'columns'>,
  retry = () => {},
): TableRows<Row> {
  const byId = new Map(columns.map((column) => [column.id, column]));
  const sortedBy: GridValueOf<Row> = (row, field) => {
    const [id, locale] = field.split(':');
    return byId.get(id!)!.value(row, Locale.fromJson(locale));
  };
  const filteredBy: GridValueOf<Row> = (row, field) => {
    const filter = byId.get(field)?.filter;
    return filter?.kind === 'LABEL' ? filter.label(row) : sortedBy(row, field);
  };
  const labelsOf = (all: readonly Row[]) =>
    new Map(
      columns.flatMap(({ id, filter }) => {
        if (filter?.kind !== 'LABEL') return [];
        const { label, order = sortedBy } = filter;
        const sorted = order === 'TEXT' ? all.map(label).sort() : sortRows(all, [{ field: id, dir: 'asc' }], order).map(label);
        return [[id, [...new Set(sorted)].filter(Boolean)] as const];
      }),
    );

  // The labels stay while only the state changes.
  let labelled: { readonly all: readonly Row[]; readonly labels: ReturnType<typeof labelsOf> } | undefined;
  const ready = (all: readonly Row[], state: GridState): TablePage<Row> => {
    if (labelled?.all !== all) labelled = { all, labels: labelsOf(all) };
    return { status: 'READY', ...applyGridState(all, state, filteredBy, sortedBy), labels: labelled.labels };
  };
  return (state) =>
    rows.pipe(
      concatMap((list): TablePage<Row>[] => {
        if (!(list instanceof StatusArray) || list.status === 'COMPLETE') return [ready('array' in list ? list.array : list, state)];
        const known = list.array.length ? [ready(list.array, state)] : [];
        return [...known, list.isLoading ? { status: 'LOADING' } : { status: 'FAILED', retry }];
      }),
      startWith({ status: 'LOADING' as const }),
    );
}

/**
 * The rows of a table that the backend sorts, filters and pages. `load` emits undefined on failure. The page is read again whenever `changes`
 * emits: when rows may have come or gone.
 */
export function fromServer<Row>(
  load: (state: GridState) => Observable<GridPage<Row> | undefined>,
  changes: Observable<unknown> = NEVER,
): TableRows<Row> {
  return (state) =>
    defer(() => {
      const attempts = new BehaviorSubject(undefined);
      const retry = () => attempts.next(undefined);
      return merge(attempts, changes).pipe(
        switchMap(() =>
          load(state).pipe(
            map((page): TablePage<Row> => (page ? { status: 'READY', ...page } : { status: 'FAILED', retry })),
            startWith({ status: 'LOADING' as const }),
          ),
        ),
      );
    });
}
