import type { SearchResults } from './incremental-search';

/** What a search has found for its query. Until the first page is there, `array` still has the results of the query before. */
export function currentResults<M>({ array, isStatusInitial }: SearchResults<M>): readonly M[] {
  return isStatusInitial ? [] : array;
}
