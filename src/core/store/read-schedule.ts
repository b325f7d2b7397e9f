import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  defer,
  EMPTY,
  ignoreElements,
  map,
  merge,
  type Observable,
  repeat,
  share,
  startWith,
  Subject,
  type Subscription,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { BrowserTabVisibilityService } from '../config/browser-tab-visibility.service';
import { FailedReadsService } from '../requests/failed-reads.service';
import { OnlineFacade } from '../requests/online.facade';
import { MINUTE } from '../time/time-units';

const SHORTEST_PAUSE_MS = 1_000;
const LONGEST_PAUSE_MS = 60_000;

/** Says when to read what somebody watches: at once, after each reconnection, and after a pause while the backend does not answer. */
export class ReadSchedule {
  private readonly failures = inject(FailedReadsService);
  /** Emits when those who watch something should look for what is missing. */
  private readonly due = new Subject<void>();
  /** Counts reads and connections, to know which came first. */
  private count = 0;
  private expiredAt = 0;
  private lookedAt = -Infinity;
  /** The delay before the next retry; it grows while the backend does not respond. */
  private pause = SHORTEST_PAUSE_MS;
  private rest?: Subscription;
  /** The backend has left a read without an answer since the last rest. */
  private isAway = false;
  /** One for all that is watched, and none while the page is hidden. */
  private readonly looks: Observable<never> = inject(BrowserTabVisibilityService).isVisibleObs.pipe(
    switchMap((isVisible) => (isVisible ? defer(() => timer(Math.max(0, this.restOfMinute))).pipe(repeat()) : EMPTY)),
    tap(() => {
      this.look();
      this.check();
    }),
    ignoreElements(),
    takeUntilDestroyed(),
    share(),
  );
  /** The ids, and the organisations of lists, of which there is nothing to show as the backend does not respond. */
  private readonly failed = new BehaviorSubject<ReadonlySet<unknown>>(new Set());

  /** With `isLook`, what somebody watches is at most a minute old, as long as the page is visible. */
  constructor(private readonly isLook: boolean) {
    inject(OnlineFacade).connectedAt.subscribe(() => {
      this.expiredAt = this.next();
      this.check();
    });
  }

  /** The number of a read that starts now. */
  next(): number {
    return ++this.count;
  }

  /** Whether a read with this number is too old for somebody who asks now. */
  isExpired(since: number): boolean {
    return since < this.expiredAt;
  }

  /** Whether reads that got no answer wait for their next attempt. */
  get isPaused(): boolean {
    return !!this.rest;
  }

  /**
   * Returns the stream, and calls `load` whenever something of it may be missing, for as long as it has subscribers. `isWanted` tells of which ids
   * and organisations it is made.
   */
  whileWatched<T>(stream: Observable<T>, isWanted: (it: unknown) => boolean, load: () => void): Observable<T> {
    const isFailed = this.failed.pipe(map((failed) => [...failed].some(isWanted)));
    const loading = defer(() => {
      if (this.isLook && this.restOfMinute <= 0) this.look();
      return this.due.pipe(startWith(undefined), tap(load), ignoreElements());
    });
    return merge(stream, this.failures.watch(isFailed), loading, this.isLook ? this.looks : EMPTY);
  }

  /** Lets all who watch something look for what is missing. */
  check(): void {
    this.due.next();
  }

  /**
   * After a read: what has failed is read again after a pause. If nobody had answered, that ends as soon as the backend answers another read. Of what
   * it answers unreadably, that says nothing.
   */
  ended(end: 'READ' | 'UNREADABLE' | 'UNANSWERED', read: readonly unknown[], failed: readonly unknown[] = []): void {
    const before = this.failed.value;
    if (before.size || failed.length) this.failed.next(new Set([...[...before].filter((it) => !read.includes(it)), ...failed]));
    this.isAway ||= end === 'UNANSWERED';
    if (end !== 'READ') {
      if (this.rest) return;
      this.rest = timer(this.pause).subscribe(() => this.endRest());
      this.pause = Math.min(2 * this.pause, LONGEST_PAUSE_MS);
    } else if (this.rest && !this.isAway) {
      this.check();
    } else {
      this.pause = SHORTEST_PAUSE_MS;
      this.endRest();
    }
  }

  private endRest(): void {
    this.rest?.unsubscribe();
    this.rest = undefined;
    this.isAway = false;
    this.check();
  }

  /** What was read before counts as outdated. */
  private look(): void {
    this.lookedAt = performance.now();
    this.expiredAt = this.next();
  }

  /** The time until the next look. */
  private get restOfMinute(): number {
    return this.lookedAt + MINUTE - performance.now();
  }
}
