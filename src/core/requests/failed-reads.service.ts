import { Injectable } from '@angular/core';
import { BehaviorSubject, combineLatest, debounce, distinctUntilChanged, EMPTY, map, Observable, switchMap, timer } from 'rxjs';

/** Long enough for the first retry. */
const PATIENCE_MS = 2_000;
/** Bridges the moment in which one subscriber replaces another. */
const FAREWELL_MS = 300;

/** Knows whether something that the screen waits for could not be read. The frame says so, once for all of them. */
@Injectable({ providedIn: 'root' })
export class FailedReadsService {
  private readonly failed = new BehaviorSubject(0);
  private readonly notes = new BehaviorSubject(0);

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

  /** While there is a subscriber, the screen says itself what could not be loaded. */
  readonly told: Observable<never> = counted(this.notes);
}

function counted(count: BehaviorSubject<number>): Observable<never> {
  return new Observable(() => {
    count.next(count.value + 1);
    return () => count.next(count.value - 1);
  });
}
