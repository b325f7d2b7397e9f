import { concatMap, delayWhen, forkJoin, type Observable, of, shareReplay, tap, timer } from 'rxjs';
import { SECOND } from '../time/time-units';
import { DEADLINE } from './call';

/** How long the backend may go on with a request that was cut off after this time: if it was slow, perhaps for as long again. */
export function restOfWork(time: number): number {
  return time > SECOND ? Math.min(time, DEADLINE) : 0;
}

interface Change {
  readonly content: string;
  /** Undefined once it is there. */
  answer?: Observable<unknown>;
  /** Emits when the backend no longer works on it. */
  readonly end: Observable<unknown>;
}

/**
 * Sends the changes of one thing one after the other, so that the last one stays, whichever the backend is slow with. One that is still under way
 * is not sent again: whoever asks for the same gets its answer.
 */
export class ChangeQueue {
  private readonly last = new Map<string, Change>();

  /** It is sent even without subscribers. `busyFor` says how long the backend may go on after the answer, in milliseconds. */
  run<T>(what: string, content: string, send: Observable<T>, busyFor: () => number): Observable<T> {
    const before = this.last.get(what);
    const isSame = before?.content === content;
    if (isSame && before.answer) return before.answer as Observable<T>;
    const earlier = before?.end ?? of(true);
    const answer = (isSame ? of(true) : earlier).pipe(
      concatMap(() => send),
      tap(() => (change.answer = undefined)),
      shareReplay(1),
    );
    const rest = answer.pipe(delayWhen(() => (busyFor() > 0 ? timer(busyFor()) : of(true))));
    const change: Change = { content, answer, end: forkJoin([earlier, rest]).pipe(shareReplay(1)) };
    this.last.set(what, change);
    change.end.subscribe(() => this.last.get(what) === change && this.last.delete(what));
    return answer;
  }
}
