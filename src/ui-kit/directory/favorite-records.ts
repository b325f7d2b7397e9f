import type { EntityModel } from '@core/store/model';
import { type ListStatus, StatusArray } from '@core/store/status-array';
import { map, type Observable, switchMap } from 'rxjs';
import type { FoundPages } from './directory-search';

interface Records<Id, M> {
  read(ids: readonly Id[]): Observable<readonly (M | undefined)[]>;
  reload(unread: readonly Id[]): void;
}

/** The user's favourites in a directory, as a search with a single page. Those that no longer exist are left out. */
export class FavoriteRecords<Id, M extends EntityModel> implements FoundPages {
  private status: ListStatus = 'INITIAL';
  private unread: readonly Id[] = [];

  constructor(
    private readonly ids: Observable<readonly [readonly Id[], ListStatus]>,
    private readonly records: Records<Id, M>,
    private readonly order: (a: M, b: M) => number,
  ) {}

  start(): Observable<StatusArray<M>> {
    return this.ids.pipe(
      switchMap(([ids, status]) =>
        this.records.read(ids).pipe(
          map((records) => {
            const known = records.flatMap((it) => (it?.isNormal() ? it : [])).sort(this.order);
            this.unread = ids.filter((_, i) => records[i]?.isSpecialNetwork());
            const ofRecords = this.unread.length ? 'ERROR' : records.some((it) => !it) ? 'PARTIAL' : 'COMPLETE';
            this.status = status === 'COMPLETE' ? ofRecords : status;
            return new StatusArray(known, this.status);
          }),
        ),
      ),
    );
  }

  /** Reads again what has failed. */
  more(): void {
    if (this.status === 'ERROR') this.records.reload(this.unread);
  }
}
