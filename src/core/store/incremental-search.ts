import { BehaviorSubject, defer, map, Observable, Subject, switchMap } from 'rxjs';
import { memoizeSelector } from './memoize-selector';
import { ListStatus, StatusArray } from './status-array';

export interface Page<M, O = undefined> {
  readonly results: readonly M[];
  /** Where the next page begins. */
  readonly cursor?: string | null;
  /** Whether there is one; unless it is said, a cursor tells. */
  readonly more?: boolean;
  /** By what else the results can be narrowed. The first page says it for all. */
  readonly offered?: O;
}

/** All pages so far. INITIAL: the first one is on its way, and these are the results of the query before. */
export class SearchResults<M, O = undefined> extends StatusArray<M> {
  constructor(
    array: readonly M[],
    status: ListStatus,
    readonly offered?: O,
  ) {
    super(array, status);
  }
}

/** One search of a directory, whose query changes and whose results come page by page. Screens find it again as they left it. */
export class IncrementalSearch<Q extends object, M, O = undefined> {
  private readonly state = new BehaviorSubject(new SearchResults<M, O>([], 'INITIAL'));
  private readonly requests = new Subject<Q>();
  private query?: Q;
  private cursor: string | null = null;
  private isLoading = false;
  private isMoreWanted = false;

  /**
   * `load` reads the page at a cursor, which is `null` for the first one, and answers nothing when that fails.
   * `follow` answers what was found as it is now, where that can change.
   */
  constructor(
    load: (query: Q, cursor: string | null) => Observable<Page<M, O> | undefined>,
    private readonly follow?: (found: readonly M[]) => Observable<readonly M[]>,
  ) {
    // A new request drops the answer to the one before.
    this.requests.pipe(switchMap((query) => load(query, this.cursor))).subscribe((page) => this.show(page));
  }

  /** Searches as soon as somebody listens, unless the results of an equal query are there already. */
  start(query: Q): Observable<SearchResults<M, O>> {
    return defer(() => {
      const isNew = JSON.stringify(query) !== JSON.stringify(this.query);
      this.query = query;
      if (isNew) this.restart();
      else if (this.state.value.status === 'ERROR') this.more();
      return this.results();
    });
  }

  /** Reads the first page anew. */
  restart(): void {
    this.cursor = null;
    this.request();
  }

  /** Loads the next page, or the one that failed. While a page is on its way, one more is remembered. */
  more(): void {
    if (this.isLoading) this.isMoreWanted = true;
    else if (this.state.value.status !== 'COMPLETE') this.request();
  }

  private results(): Observable<SearchResults<M, O>> {
    const { follow } = this;
    if (!follow) return this.state;
    return this.state.pipe(
      switchMap(({ array, status, offered }) => follow(array).pipe(map((now) => new SearchResults(now, status, offered)))),
    );
  }

  private request(): void {
    if (!this.query) return;
    this.isLoading = true;
    this.isMoreWanted = false;
    const { array, offered } = this.state.value;
    this.state.next(new SearchResults(array, this.cursor ? 'PARTIAL' : 'INITIAL', offered));
    this.requests.next(this.query);
  }

  private show(page: Page<M, O> | undefined): void {
    this.isLoading = false;
    const { array, offered } = this.cursor ? this.state.value : { array: [], offered: page?.offered };
    if (page) this.cursor = (page.more !== false && page.cursor) || null;
    const status = !page ? 'ERROR' : this.cursor ? 'PARTIAL' : 'COMPLETE';
    this.state.next(new SearchResults([...array, ...(page?.results ?? [])], status, offered));
    if (page && this.isMoreWanted) this.more();
  }
}

/**
 * The searches of many directories, such as those of each event: `searchBuilder(orgId, 'map').start({ text })`. Each screen names
 * its own, so that it does not disturb the others.
 */
export function searchBuilder<D, Q extends object, M, O = undefined>(
  load: (directory: D, query: Q, cursor: string | null) => Observable<Page<M, O> | undefined>,
  follow?: (found: readonly M[]) => Observable<readonly M[]>,
) {
  return memoizeSelector(
    { nargs: 2, arg: 'object', limit: 20 },
    (directory: D, _queryId: string) => new IncrementalSearch((query: Q, cursor) => load(directory, query, cursor), follow),
  );
}
