import type { StatusArray } from '@core/store/status-array';
import { ViewState } from '@core/view-model/view-state';
import { defer, filter, map, merge, type Observable, Subject, take, takeUntil } from 'rxjs';
import { type PositionQuery, scrollToTop } from '../virtual-scroll/virtual-scroll-viewport.component';

/** When a list opens at a card, this much of the window is above it. A card that is seen from the top of the list leaves it there. */
const PEEK = 1 / 3;

let count = 1;

/** Reads the records that were found, page by page. */
export interface FoundPages {
  readonly isReadingOn?: boolean;
  /** Reads on, or again what has failed. */
  more(): void;
}

export interface DirectoryQuery {
  readonly text: string;
  /** Shows the user's favourites, whatever else is chosen. */
  readonly onlyFavorites: boolean;
}

/**
 * What the user looks for in a directory, what was found, and which record was open last. It outlives the screens, so that a list can open
 * as it was left. Each directory has a subclass, which finds the records. The view models of its screens have `DirectoryControls`, and their
 * components the parts in this folder.
 */
export abstract class DirectorySearch<Q extends DirectoryQuery, T, Id> {
  protected readonly state: ViewState<Q>;
  /** What reads the records that are shown. */
  protected source?: FoundPages;
  private active?: Id;
  private readonly tops = new Subject<void>();
  private searchNumber = 0;

  abstract readonly searchResults: Observable<StatusArray<T>>;
  protected abstract idOf(found: T): Id;

  /** `empty` is the query that finds everything. */
  constructor(private empty: Q) {
    this.state = new ViewState(empty);
  }

  /** While only the favourites show, the rest of the query rests. */
  get current(): Q {
    return this.state.value.onlyFavorites ? { ...this.empty, onlyFavorites: true } : this.state.value;
  }

  /** Remembers the record whose page is open; the list opens there when the user comes back. */
  setActive(id: Id): void {
    this.active = id;
  }

  /** The list then begins at its top, also when the user comes back to it. Whoever searches leaves the favourites. */
  narrow(changes: Partial<Q>): void {
    this.active = undefined;
    this.state.next({ ...('onlyFavorites' in changes ? this.state.value : { ...this.current, onlyFavorites: false }), ...changes });
    this.showTop();
  }

  /** The rest of the query rests meanwhile, and comes back afterwards. */
  showFavorites(onlyFavorites: boolean): void {
    this.narrow({ ...this.state.value, onlyFavorites });
  }

  /** Removes all filters, and the text if none is given. */
  showAll(text = ''): void {
    this.narrow({ ...this.empty, text });
  }

  showTop(): void {
    this.tops.next();
  }

  /** Loads the next page, unless it is on its way, all are loaded or one has failed. */
  loadMoreIfAvailable(): void {
    this.searchResults
      .pipe(take(1))
      .subscribe(({ isStatusPartial }) => isStatusPartial && !this.source?.isReadingOn && this.source?.more());
  }

  /** Reads again what has failed. */
  retry(): void {
    this.source?.more();
  }

  /** Where a list that opens now scrolls to: first to the record that was open last, then to the top after each change of the search. */
  scrollPosition(): Observable<PositionQuery<readonly T[]>> {
    const { active } = this;
    const isActive = (found: T) => this.idOf(found) === active;
    return merge(
      defer(() => this.searchResults).pipe(
        filter(({ isStatusInitial }) => !isStatusInitial),
        take(1),
        filter(({ array }) => array.some(isActive)),
        map(() => (row: readonly T[]) => row.some(isActive) && -PEEK * window.innerHeight),
        takeUntil(this.tops),
      ),
      this.tops.pipe(map(() => scrollToTop)),
    );
  }

  /**
   * The name for the next search of a `searchBuilder`. What is found without a query stays, also when a later search fails; a search with one
   * does not begin with the results of an earlier one.
   */
  protected searchName(isNarrowed: boolean): string {
    if (isNarrowed) return `narrowed ${this.searchNumber}`;
    this.searchNumber = count++;
    return 'all';
  }

  /** Begins anew. */
  protected restart(empty: Q): void {
    this.empty = empty;
    this.state.next(empty);
  }
}
