import {
  connect,
  endWith,
  filter,
  ignoreElements,
  map,
  merge,
  type MonoTypeOperatorFunction,
  type Observable,
  startWith,
  switchMap,
  take,
  takeUntil,
  timer,
} from 'rxjs';
import { SECOND } from '../time/time-units';

const FIRST_MS = 10 * SECOND;
const NEXT_MS = 40 * SECOND;
/** A living stream never waits for longer. */
const USUAL_MS = 20 * SECOND;
/** Timers go off before what has arrived is read, after the page or the device has slept. */
const LAST_CHANCE_MS = 2 * SECOND;

/** No part of the stream has come for so long that the connection must be dead. */
export class Silence extends Error {}

/** Fails with `Silence`. Looks sooner whether the stream lives when there is a doubt. */
export function inTime<T>(doubts: Observable<unknown>): MonoTypeOperatorFunction<T> {
  const silence = (count: number): Observable<never> => {
    const since = Date.now();
    const doubt = doubts.pipe(filter(() => Date.now() - since > USUAL_MS));
    return merge(timer((count ? NEXT_MS : FIRST_MS) - LAST_CHANCE_MS), doubt).pipe(
      take(1),
      switchMap(() => timer(LAST_CHANCE_MS)),
      map(() => {
        throw new Silence();
      }),
    );
  };
  return connect((parts) => {
    const end = parts.pipe(ignoreElements(), endWith(true));
    const watch = parts.pipe(
      startWith(undefined),
      switchMap((_, count) => silence(count)),
      takeUntil(end),
    );
    return merge(parts, watch);
  });
}
