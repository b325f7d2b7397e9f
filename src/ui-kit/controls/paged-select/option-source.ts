import { known } from '@core/store/absence';
import type { EntityModel } from '@core/store/model';
import { StatusArray } from '@core/store/status-array';
import type { IncrementalSearch } from '@core/store/incremental-search';
import { searchText, searchWords } from '@core/values/search-text';
import { concat, defer, map, type Observable, of, takeUntil, timer } from 'rxjs';

/** How often a text that somebody types is searched, at most. */
const pauseMs = 500;

export interface SelectOption<Id> {
  readonly id: Id;
  /** Empty if the record cannot be read; then it is not offered. */
  readonly label: string;
  readonly photo?: string;
  /** An icon behind the name, with its meaning. It shows where several can be chosen, once this is. */
  readonly mark?: { readonly icon: string; readonly label: string };
  /** It takes time until this is chosen, and can fail: the typed text stays until the form clears it. */
  readonly isPending?: boolean;
  /** Once chosen, it stays. */
  readonly isFixed?: boolean;
}

/** Where a `mv-paged-select` gets its options from. */
export interface OptionSource<Id> {
  /** The options for a text, in pages. */
  search(text: string): Observable<StatusArray<SelectOption<Id>>>;
  /** Loads the next page, or retries the one that failed. */
  more(): void;
  /** The options of these ids, in their order; undefined while they load, or could not be read. `readOptions` makes them of records. */
  read(ids: readonly Id[]): Observable<readonly (SelectOption<Id> | undefined)[]>;
}

/** What an `OptionSource` reads: one option for each record, where that is known. */
export function readOptions<Id, M extends Pick<EntityModel, 'isSpecialNetwork'>>(optionOf: (model: M) => SelectOption<Id>) {
  return (records: readonly (M | undefined)[]) =>
    records.map((it) => {
      const record = known(it);
      return record && optionOf(record);
    });
}

/** The results of a directory's search. Until they arrive, those of the previous text show that match this one. */
export function searchedOptions<Id, Q extends { readonly text?: string }, M, O>(
  search: IncrementalSearch<Q, M, O>,
  query: Q,
  optionOf: (model: M) => SelectOption<Id>,
): Pick<OptionSource<Id>, 'search' | 'more'> {
  let searchedAt = 0;
  return {
    search: (text) =>
      defer(() => {
        const found = defer(() => {
          searchedAt = Date.now();
          return search.start({ ...query, text });
        });
        const pause = searchedAt + pauseMs - Date.now();
        if (pause <= 0) return found;
        const before = search.results().pipe(map(({ array }) => new StatusArray(array, 'INITIAL')));
        return concat(before.pipe(takeUntil(timer(pause))), found);
      }).pipe(
        map(({ array, status }) => {
          const options = array.map(optionOf);
          return new StatusArray(status === 'INITIAL' ? matchingOptions(options, text) : options, status);
        }),
      ),
    more: () => search.more(),
  };
}

/** Those of a few options that have all words of the text. */
export function matchingOptions<Id>(options: readonly SelectOption<Id>[], text: string): readonly SelectOption<Id>[] {
  const words = searchWords(text);
  return options.filter(({ label }) => words.every((word) => searchText(label).includes(word)));
}

/** A source that has all options at hand. Others are not available, or not known yet unless it is complete. */
export function fixedOptions<Id>(options: readonly SelectOption<Id>[], isComplete = true): OptionSource<Id> {
  return {
    search: (text) => of(new StatusArray(matchingOptions(options, text), 'COMPLETE')),
    more: () => undefined,
    read: (ids) => of(ids.map((id) => options.find((it) => it.id === id) ?? (isComplete ? { id, label: '' } : undefined))),
  };
}
