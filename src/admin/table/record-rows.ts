import type { EntityModel } from '@core/store/model';
import { StatusArray } from '@core/store/status-array';
import { map, type Observable, switchMap } from 'rxjs';
import type { AdminTable, TableRows } from './admin-table';
import { inMemory } from './table-rows';

/** The service of an entity. */
interface Records<Id> {
  list(orgId: string, load: boolean): Observable<StatusArray<{ getId(): Id }>>;
  retryList(orgId: string): void;
  reload(ids: readonly Id[]): void;
}

/** All records of one kind in an event, as its organisers edit them, and how to read again what could not be read. */
export function editedRecords<Id, Row extends EntityModel<Id>>(
  records: Records<Id>,
  orgId: string,
  read: (ids: readonly Id[]) => Observable<readonly (Row | undefined)[]>,
): { readonly rows: Observable<StatusArray<Row>>; readonly retry: () => void } {
  let failed: readonly Id[] = [];
  const rows = records.list(orgId, true).pipe(
    switchMap(({ array, status }) =>
      read(array.map((it) => it.getId())).pipe(
        map((found) => {
          failed = found.flatMap((it) => (!it || it.isNormal() || it.isSpecialExists() ? [] : it.getId()));
          const isWhole = found.every((it) => it);
          return new StatusArray(
            found.flatMap((it) => (it?.isNormal() ? it : [])),
            failed.length ? 'ERROR' : isWhole ? status : 'INITIAL',
          );
        }),
      ),
    ),
  );
  const retry = () => {
    records.retryList(orgId);
    records.reload(failed);
  };
  return { rows, retry };
}

/**
 * The same as the rows of a table, in the order of their list:
 * `recordRows(rooms, orgId, (ids) => rooms.roomSourceArray(ids, true), roomsTable)`
 */
export function recordRows<Id, Row extends EntityModel<Id>>(
  records: Records<Id>,
  orgId: string,
  read: (ids: readonly Id[]) => Observable<readonly (Row | undefined)[]>,
  table: AdminTable<Row>,
): TableRows<Row> {
  const { rows, retry } = editedRecords(records, orgId, read);
  return inMemory(rows, table, retry);
}
