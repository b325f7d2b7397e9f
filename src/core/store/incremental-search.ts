import { BehaviorSubject, defer, Observable } from 'rxjs';
import { StatusArray } from './status-array';

export interface Page<M> {
  readonly results: readonly M[];
  /** Where the next page begins; absent on the last one. */
  readonly cursor?: string;
}

/** The results of one search, page by page as the user comes to their end. */
export class IncrementalSearch<M> {
  private readonly state = new BehaviorSubject(StatusArray.makeInitial<M>());
  private cursor?: string;
  private isLoading = false;
  private isMoreWanted = false;

  /** All pages so far; the first is loaded for the first listener. */
  readonly results: Observable<StatusArray<M>> = defer(() => {
    if (this.state.value.isStatusInitial) this.more();
    return this.state;
  });

  /** `load` reads the page at a cursor, the first one without, and answers nothing when that fails. */
  constructor(private readonly load: (cursor?: string) => Observable<Page<M> | undefined>) {}

  /** Loads the next page, or the one that failed. While a page is on its way, one more is remembered. */
  more(): void {
    if (this.state.value.status === 'COMPLETE') return;
    this.isMoreWanted = this.isLoading;
    if (this.isLoading) return;
    this.isLoading = true;
    this.load(this.cursor).subscribe((page) => {
      this.isLoading = false;
      this.show(page);
      if (this.isMoreWanted && page) this.more();
    });
  }

  private show(page: Page<M> | undefined): void {
    const { array } = this.state.value;
    if (page) this.cursor = page.cursor;
    this.state.next(
      page ? new StatusArray([...array, ...page.results], page.cursor ? 'PARTIAL' : 'COMPLETE') : new StatusArray(array, 'ERROR'),
    );
  }
}
