import type { StatusArray } from '@core/store/status-array';
import { map, type Observable, startWith } from 'rxjs';

/** What the list of a directory shows. */
export interface DirectoryResults<T> {
  readonly found: readonly T[];
  /** More may still come. */
  readonly isLoading: boolean;
  readonly hasMore: boolean;
  readonly hasFailed: boolean;
  /** Why there is nothing, once that is certain. */
  readonly empty?: 'NO_FAVORITES' | 'NO_MATCH' | 'NONE';
}

/** Begins with a list that is loading. `isNarrowed` tells whether the search would find more without its text and filters. */
export function directoryResults<T, Q extends { readonly onlyFavorites: boolean }>(
  results: Observable<StatusArray<T>>,
  search: { readonly current: Q },
  isNarrowed: (query: Q) => boolean,
): Observable<DirectoryResults<T>> {
  const whyEmpty = (query: Q): DirectoryResults<T>['empty'] =>
    query.onlyFavorites ? 'NO_FAVORITES' : isNarrowed(query) ? 'NO_MATCH' : 'NONE';
  return results.pipe(
    map(({ array, status, isLoading, isStatusPartial }) => ({
      found: array,
      isLoading,
      hasMore: isStatusPartial,
      hasFailed: status === 'ERROR',
      empty: status === 'COMPLETE' && !array.length ? whyEmpty(search.current) : undefined,
    })),
    startWith({ found: [], isLoading: true, hasMore: false, hasFailed: false }),
  );
}
