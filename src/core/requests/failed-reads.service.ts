import { Injectable, signal } from '@angular/core';
import {
  BehaviorSubject,
  combineLatest,
  debounce,
  defer,
  distinctUntilChanged,
  EMPTY,
  map,
  merge,
  Observable,
  retry,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import type { Reply } from './call';

/** Long enough for the first retry. */
const PATIENCE_MS = 2_000;
/** Bridges the moment in which one subscriber replaces another. */
const FAREWELL_MS = 300;
const LONGEST_PAUSE_MS = 60_000;

/**
 * Knows whether something that the screen waits for could not be read. The frame says so, once for all of them, unless the screen has an
 * `mv-load-error`, or a note of its own with `mvFailureNote`. The stores of records report their reads by themselves.
 */
@Injectable({ providedIn: 'root' })
export class FailedReadsService {
  private readonly failed = new BehaviorSubject(0);
  private readonly notes = new BehaviorSubject(0);

  /** The user is being led out of an event that is closed to them. The next screen says so, and this one nothing of what was refused. */
  readonly isLeaving = signal(false);

  /** Something has failed for a while, and the screen itself does not say so. */
  readonly isUntold: Observable<boolean> = combineLatest([this.failed, this.notes]).pipe(
    map(([failed, notes]) => failed > 0 && !notes),
    distinctUntilChanged(),
    debounce((isUntold) => timer(isUntold ? PATIENCE_MS : FAREWELL_MS)),
    distinctUntilChanged(),
  );

  /** Counts a read while it is failed and the returned stream, which emits nothing, has a subscriber. A refusal is no failure. */
  watch(isFailed: Observable<boolean>): Observable<never> {
    return isFailed.pipe(
      distinctUntilChanged(),
      switchMap((it) => (it ? counted(this.failed) : EMPTY)),
    );
  }

  /** For a read that no store keeps: sends it until it is answered, which can be a refusal, and counts it while it fails. */
  untilAnswered<Rep, R extends string>(read: () => Observable<Reply<Rep, R>>): Observable<Reply<Rep, R>> {
    return defer(() => {
      const isFailed = new BehaviorSubject(false);
      const answer = defer(read).pipe(
        tap((reply) => {
          isFailed.next(!reply.success && !reply.reason);
          if (isFailed.value) throw new Error('no answer');
          isFailed.complete();
        }),
        retry({ delay: (_, attempt) => timer(Math.min(1_000 * 2 ** attempt, LONGEST_PAUSE_MS)) }),
      );
      return merge(answer, this.watch(isFailed));
    });
  }

  /** While there is a subscriber, the screen says itself what could not be loaded. */
  readonly told: Observable<never> = counted(this.notes);
}

function counted(count: BehaviorSubject<number>): Observable<never> {
  return new Observable(() => {
    count.next(count.value + 1);
    return () => count.next(count.value - 1);
  });
}
