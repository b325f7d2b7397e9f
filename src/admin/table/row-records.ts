import { known } from '@core/store/absence';
import type { EntityModel } from '@core/store/model';
import { isSameArray } from '@core/values/same-array';
import {
  auditTime,
  concat,
  connect,
  distinctUntilChanged,
  filter,
  map,
  merge,
  type MonoTypeOperatorFunction,
  type Observable,
  startWith,
  switchMap,
  take,
  throttle,
  timer,
} from 'rxjs';

/**
 * The records that rows name, as far as they have been read:
 * `recordsOf(sessions, (it) => it.vendors, (ids) => vendors.vendorProjectionMap(ids, true))`
 */
export function recordsOf<Row, Id, M>(
  rows: Observable<readonly Row[]>,
  idsOf: (row: Row) => readonly Id[],
  read: (ids: readonly Id[]) => Observable<ReadonlyMap<Id, M>>,
): Observable<ReadonlyMap<Id, M>> {
  return rows.pipe(
    map((all) => [...new Set(all.flatMap(idsOf))]),
    distinctUntilChanged(isSameArray),
    switchMap(read),
    startWith<ReadonlyMap<Id, M>>(new Map()),
  );
}

/**
 * After a change, waits a second for further ones: thousands of records may be on their way, and all rows are made anew each time. The first
 * rows wait a moment for what orders them, unless it is there, so that those of a smaller event do not change places.
 */
export function gathered<T>(isWhole: (state: T) => boolean): MonoTypeOperatorFunction<T> {
  return connect((states) =>
    concat(
      merge(states.pipe(filter(isWhole)), states.pipe(auditTime(300))).pipe(take(1)),
      states.pipe(throttle(() => timer(1000), { leading: true, trailing: true })),
    ),
  );
}

/** Those rows whose records were deleted, for the `deleted` of a table. `read` gets what is held of them, in their order. */
export function deletedAmong(
  rowIds: readonly string[],
  read: (rowIds: readonly string[]) => Observable<readonly (Pick<EntityModel, 'isSpecialExists'> | undefined)[]>,
): Observable<readonly string[]> {
  return read(rowIds).pipe(map((found) => rowIds.filter((_, i) => found[i]?.isSpecialExists())));
}

/** The names of those records, without any that do not exist; undefined until all are known. */
export function namesOf<Id, M extends Pick<EntityModel, 'isSpecialNetwork'>>(
  ids: readonly Id[] | undefined,
  found: ReadonlyMap<Id, M>,
  nameOf: (it: M) => string,
): readonly string[] | undefined {
  return ids?.every((id) => known(found.get(id))) ? ids.flatMap((id) => nameOf(found.get(id)!) || []) : undefined;
}
