import { inject } from '@angular/core';
import {
  BehaviorSubject,
  defer,
  EMPTY,
  filter,
  ignoreElements,
  map,
  merge,
  type Observable,
  of,
  share,
  skip,
  Subject,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { FailedReadsService } from '../requests/failed-reads.service';
import { OnlineFacade } from '../requests/online.facade';
import { memoizeSelector } from './memoize-selector';
import { type ListStatus, StatusArray } from './status-array';

export interface Page<M, O = undefined> {
  readonly results: readonly M[];
  /** Where the next page begins. */
  readonly cursor?: string | null;
  /** Whether there is a next page. If absent, a cursor means that there is. */
  readonly more?: boolean;
  /** The further filters on offer. Those of the first page apply to all pages. */
  readonly offered?: O;
  /** The backend did not respond, and this comes from the device. There may be more: it counts as failed, and is read again after the outage. */
  readonly isPreliminary?: boolean;
}

/** What the backend answers in place of a page. With a reason it has refused, and would do so again. */
export interface NoPage {
  readonly success: false;
  readonly reason?: string;
}

const LONGEST_PAUSE_MS = 60_000;

/** For so long results count as new: the more there are, the more pages it takes to read them again. */
const newFor = (count: number) => 2000 + 50 * count;

/** All pages so far. INITIAL: the first page is still loading, and these are the results of the previous query. */
export class SearchResults<M, O = undefined> extends StatusArray<M> {
  constructor(
    array: readonly M[],
    status: ListStatus,
    readonly offered?: O,
  ) {
    super(array, status);
  }
}

/** A search of a directory, with a changing query and paged results. It keeps its state while the user is on another screen. */
export class IncrementalSearch<Q extends object, M, O = undefined> {
  private readonly state = new BehaviorSubject(new SearchResults<M, O>([], 'INITIAL'));
  private readonly requests = new Subject<Q>();
  private query?: Q;
  private cursor: string | null = null;
  private isLoading = false;
  private isMoreWanted = false;
  private isPreliminary = false;
  /** The results are being read again while they show. */
  private isRenewal = false;
  private readAt = 0;
  /** How often the wanted page got no answer. */
  private readonly failures = new BehaviorSubject(0);
  /** While there are subscribers: reads a failed page again, after growing pauses, and after an outage also what is pending or old. */
  private readonly recovery: Observable<never>;

  /**
   * `load` reads the page at a cursor (`null` for the first page), and emits undefined when nobody answers. `follow` emits the current
   * versions of the results, for results that can change.
   */
  constructor(
    private readonly load: (query: Q, cursor: string | null) => Observable<Page<M, O> | NoPage | undefined>,
    reconnections: Observable<unknown>,
    private readonly follow?: (found: readonly M[]) => Observable<readonly M[]>,
    failedReads?: FailedReadsService,
  ) {
    // A new request cancels the previous one.
    this.requests
      .pipe(switchMap((query) => (this.isRenewal ? this.allAgain(query) : load(query, this.cursor))))
      .subscribe((page) => this.show(page));
    const retries = this.failures.pipe(
      switchMap((count) => (count ? timer(Math.min(500 * 2 ** count, LONGEST_PAUSE_MS)) : EMPTY)),
      filter(() => !this.isLoading),
    );
    const outdated = reconnections.pipe(
      tap(() => this.renew()),
      filter(() => !this.isRenewal && (this.isLoading || this.isPreliminary || this.state.value.status === 'ERROR')),
    );
    this.recovery = merge(
      merge(retries, outdated).pipe(
        tap(() => this.request(this.state.value.status)),
        ignoreElements(),
      ),
      failedReads?.watch(this.failures.pipe(map(Boolean))) ?? EMPTY,
    ).pipe(share());
  }

  /** Searches on subscription. The results of an equal query show at once, and are read again behind the scenes if they are not new. */
  start(query: Q): Observable<SearchResults<M, O>> {
    return defer(() => {
      const isNew = JSON.stringify(query) !== JSON.stringify(this.query);
      this.query = query;
      if (isNew) this.restart();
      else if (this.state.value.status === 'ERROR' && !this.isPreliminary) this.more();
      else this.renew();
      return merge(this.results(), this.recovery);
    });
  }

  /** Reads the first page anew. */
  restart(): void {
    this.cursor = null;
    this.request();
  }

  /** The next page is on its way. */
  get isReadingOn(): boolean {
    return this.isLoading && !this.isRenewal;
  }

  /** Loads the next page, or retries the one that failed. If a page is loading, one more is loaded after it. */
  more(): void {
    const { status } = this.state.value;
    if (this.isLoading && status !== 'ERROR') this.isMoreWanted = true;
    else if (status !== 'COMPLETE') this.request();
  }

  /** The results as they are, without searching. */
  results(): Observable<SearchResults<M, O>> {
    const { follow } = this;
    if (!follow) return this.state;
    return this.state.pipe(
      switchMap(({ array, status, offered }) => follow(array).pipe(map((now) => new SearchResults(now, status, offered)))),
    );
  }

  private renew(): void {
    const { array, status } = this.state.value;
    const isOld = Date.now() - this.readAt > newFor(array.length);
    if (!this.query || this.isLoading || this.isPreliminary || status === 'ERROR' || !isOld) return;
    this.isLoading = this.isRenewal = true;
    this.isMoreWanted = false;
    this.requests.next(this.query);
  }

  /** As many results as there are now, as one page. */
  private allAgain(query: Q, cursor: string | null = null, before?: Page<M, O>): Observable<Page<M, O> | NoPage | undefined> {
    return this.load(query, cursor).pipe(
      switchMap((page) => {
        if (!page || !('results' in page)) return of(page);
        const all = { ...page, results: [...(before?.results ?? []), ...page.results], offered: before?.offered ?? page.offered };
        const next = nextOf(page);
        return next && all.results.length < this.state.value.array.length ? this.allAgain(query, next, all) : of(all);
      }),
    );
  }

  /** A page that is read again without the user's doing leaves the screen as it is. */
  private request(status: ListStatus = this.cursor ? 'PARTIAL' : 'INITIAL'): void {
    if (!this.query) return;
    this.isLoading = true;
    this.isMoreWanted = this.isRenewal = false;
    const { array, offered } = this.state.value;
    this.state.next(new SearchResults(array, status, offered));
    this.requests.next(this.query);
  }

  private show(reply: Page<M, O> | NoPage | undefined): void {
    const [page, refusal] = reply && 'results' in reply ? [reply] : [undefined, reply?.reason];
    const isRenewal = this.isRenewal;
    this.isLoading = this.isRenewal = false;
    // What is there is better than nothing, and than what the device has.
    if (isRenewal && (page ? page.isPreliminary : !refusal)) return this.isMoreWanted ? this.more() : undefined;
    if (isRenewal) this.cursor = null;
    this.isPreliminary = !!page?.isPreliminary;
    const { array, offered } = this.cursor ? this.state.value : { array: [], offered: page?.offered };
    if (!this.cursor) this.readAt = Date.now();
    if (page) this.cursor = nextOf(page);
    const status = !page || page.isPreliminary ? 'ERROR' : this.cursor ? 'PARTIAL' : 'COMPLETE';
    this.state.next(new SearchResults([...array, ...(page?.results ?? [])], status, offered));
    this.failures.next(page || refusal ? 0 : this.failures.value + 1);
    if (page && this.isMoreWanted) this.more();
  }
}

/** Where the page after this one begins. */
function nextOf({ more, cursor }: Page<unknown, unknown>): string | null {
  return (more !== false && cursor) || null;
}

/**
 * Builds searches per directory, such as per event: `searchBuilder(orgId, 'map').start({ text })`. Each screen passes its own name, so
 * that screens do not share a search. They all begin anew when `changes` emits.
 */
export function searchBuilder<D, Q extends object, M, O = undefined>(
  load: (directory: D, query: Q, cursor: string | null) => Observable<Page<M, O> | NoPage | undefined>,
  follow?: (found: readonly M[]) => Observable<readonly M[]>,
  changes: Observable<unknown> = EMPTY,
) {
  const reconnections = inject(OnlineFacade).connectedAt.pipe(skip(1));
  const failedReads = inject(FailedReadsService);
  return memoizeSelector({ nargs: 2, arg: 'object', limit: 20 }, (directory: D, _queryId: string) => {
    const search = new IncrementalSearch((query: Q, cursor) => load(directory, query, cursor), reconnections, follow, failedReads);
    changes.subscribe(() => search.restart());
    return search;
  });
}
