import { Locale } from '@core/locale/locale.api';
import { StatusArray } from '@core/store/status-array';
import { applyGridState, type GridValue, type GridValueOf, sortRows } from '@repositories/grid/grid-evaluator';
import type { GridPage } from '@repositories/grid/grid-page';
import type { GridCondition, GridFilter, GridState } from '@repositories/grid/grid-state.api';
import {
  BehaviorSubject,
  concatMap,
  defer,
  map,
  merge,
  type MonoTypeOperatorFunction,
  NEVER,
  type Observable,
  startWith,
  switchMap,
  tap,
} from 'rxjs';
import type { AdminTable, ReadyPage, TablePage, TableRows } from './admin-table';
import { cellValue } from './table-columns';

/**
 * The rows of a table that has all of them: `inMemory(rooms.list(orgId, true), roomsTable, () => rooms.retryList(orgId))`. `retry` reads a
 * list again that has failed. While a list loads, or what it is sorted or filtered by, the rows on the page stay where they are.
 */
export function inMemory<Row>(
  rows: Observable<readonly Row[] | StatusArray<Row>>,
  { columns, order = [], rowId }: Pick<AdminTable<Row>, 'columns' | 'order'> & Partial<AdminTable<Row>>,
  retry = () => {},
): TableRows<Row> {
  const byId = new Map(columns.map((column) => [column.id, column]));
  const sortedBy =
    (locales: readonly Locale[] = []): GridValueOf<Row> =>
    (row, field) => {
      const [id, locale] = field.split(':');
      return cellValue(byId.get(id!)!, row, Locale.fromJson(locale), locales);
    };
  const filteredBy =
    (locales: readonly Locale[]): GridValueOf<Row> =>
    (row, field) => {
      const [id, side] = field.split(':');
      const filter = byId.get(id!)?.filter;
      if (filter?.kind === 'LABEL') return filter.label(row);
      return filter?.kind === 'PERIOD' ? filter.period(row)?.[side === 'end' ? 'end' : 'start'] : sortedBy(locales)(row, field);
    };
  const labelsOf = (all: readonly Row[]) =>
    new Map(
      columns.flatMap(({ id, filter }) => {
        if (!filter || !('label' in filter)) return [];
        const { label } = filter;
        const order = (filter.kind === 'LABEL' && filter.order) || sortedBy();
        // Thousands of rows have few different dates, and it takes long to write one.
        const byValue = new Map(all.map((row) => [timeOf(sortedBy()(row, id)) ?? row, row]));
        const byLabel = new Map([...byValue.values()].map((row) => [label(row), row]));
        const sorted =
          order === 'TEXT' ? [...byLabel.keys()].sort() : sortRows([...byLabel.values()], [{ field: id, dir: 'asc' }], order).map(label);
        return [[id, sorted] as const];
      }),
    );
  const areKnown = (all: readonly Row[], by: readonly { readonly field: string }[]) =>
    by.every(({ field }) => {
      const [id, locale] = field.split(':');
      const { isKnown } = byId.get(id!)!;
      return !isKnown || all.every((row) => isKnown(row, Locale.fromJson(locale)));
    });

  // The labels stay while only the state changes.
  let labelled: { readonly all: readonly Row[]; readonly labels: ReturnType<typeof labelsOf> } | undefined;
  return ({ skip, take, filter, ...state }, locales = []) =>
    defer(() => {
      const sort = [...state.sort, ...order];
      let shown: readonly Row[] = [];
      let isSettled = false;
      const ready = (all: readonly Row[], isWhole: boolean): ReadyPage<Row> => {
        if (labelled?.all !== all) labelled = { all, labels: labelsOf(all) };
        const found = applyGridState(all, { skip: 0, take: all.length, sort, filter }, filteredBy(locales), sortedBy(locales));
        const isFound = isWhole && areKnown(all, conditionsOf(filter));
        const isSorted = found.total < 2 || areKnown(found.rows, sort);
        const awaits = !isFound ? 'ROWS' : isSorted ? undefined : 'ORDER';
        // What comes to a table that was complete takes its place at once, as far as that is known.
        const isKept = awaits && !(isSettled && awaits === 'ORDER');
        shown = (isKept ? inPlace(found.rows, shown, skip, rowId) : found.rows).slice(skip, skip + take);
        isSettled = !awaits;
        return { status: 'READY', rows: shown, total: found.total, labels: labelled.labels, ...(awaits && { awaits }) };
      };
      return rows.pipe(
        concatMap((list): TablePage<Row>[] => {
          const { array, status } = list instanceof StatusArray ? list : new StatusArray(list, 'COMPLETE');
          const page = array.length || status === 'COMPLETE' ? [ready(array, status === 'COMPLETE')] : [];
          if (status === 'ERROR') return [...page, { status: 'FAILED', retry }];
          return page[0] && !page[0].awaits ? page : [...page, { status: 'LOADING' }];
        }),
        startWith({ status: 'LOADING' as const }),
      );
    });
}

function timeOf(value: GridValue): number | undefined {
  return value instanceof Date ? value.getTime() : undefined;
}

function conditionsOf(filter: GridFilter | GridCondition | undefined): readonly GridCondition[] {
  if (!filter) return [];
  return 'logic' in filter ? filter.filters.flatMap(conditionsOf) : [filter];
}

/** Puts those that are shown on the page back to their places, as far as they are still among the rows. */
function inPlace<Row>(rows: readonly Row[], shown: readonly Row[], skip: number, rowId: (row: Row) => unknown = (row) => row) {
  const byId = new Map(rows.map((row) => [rowId(row), row]));
  const kept = new Set<Row>(shown.flatMap((row) => byId.get(rowId(row)) ?? []));
  const others = rows.filter((row) => !kept.has(row));
  return [...others.slice(0, skip), ...kept, ...others.slice(skip)];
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
            refilled(state, retry),
          ),
        ),
      );
    });
}

/** Rows leave their page as soon as they are deleted. When less than half of them are left, and there are more, the page is read again. */
function refilled<Row>({ skip, take }: GridState, read: () => void): MonoTypeOperatorFunction<TablePage<Row>> {
  let hadMost = false;
  return tap((page) => {
    const hasMost = page.status === 'READY' && (page.rows.length >= take / 2 || skip + page.rows.length >= page.total);
    if (hadMost && !hasMost) queueMicrotask(read); // the page itself comes first
    hadMost = hasMost;
  });
}
