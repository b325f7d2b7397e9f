import { concatMap, delayWhen, forkJoin, type Observable, of, shareReplay, tap, timer } from 'rxjs';
import { SECOND } from '../time/time-units';
import { DEADLINE, LONGEST_RUN } from './call';

/** How long the backend may go on with a request that was cut off after this time: if it was slow, perhaps for as long again. */
export function restOfWork(time: number): number {
  return time > SECOND ? Math.min(time, DEADLINE) : 0;
}

interface Change {
  readonly content: string;
  /** Undefined once somebody has heard it. */
  answer?: Observable<unknown>;
  /** Emits when the backend no longer works on it. */
  readonly end: Observable<unknown>;
}

/**
 * Sends the changes of one thing one after the other, so that the last one stays, whichever the backend is slow with. One that is still under way
 * is not sent again: whoever asks for the same gets its answer. So does who asks within a minute after a success that nobody has waited for.
 */
export class ChangeQueue {
  private readonly last = new Map<string, Change>();

  /** It is sent even without subscribers. `busyFor` says how long the backend may go on after the answer, in milliseconds. */
  run<T extends { readonly success: boolean }>(what: string, content: string, send: Observable<T>, busyFor: () => number): Observable<T> {
    const before = this.last.get(what);
    const isSame = before?.content === content;
    if (isSame && before.answer) return before.answer as Observable<T>;
    const earlier = before?.end ?? of(true);
    const reply = (isSame ? of(true) : earlier).pipe(
      concatMap(() => send),
      tap(({ success }) => success || heard()),
      shareReplay(1),
    );
    const heard = () => void (change.answer = undefined);
    const answer = reply.pipe(tap(heard));
    const rest = reply.pipe(delayWhen(() => (busyFor() > 0 ? timer(busyFor()) : of(true))));
    const change: Change = { content, answer, end: forkJoin([earlier, rest]).pipe(shareReplay(1)) };
    this.last.set(what, change);
    change.end
      .pipe(delayWhen(() => (change.answer ? timer(LONGEST_RUN) : of(true))))
      .subscribe(() => this.last.get(what) === change && this.last.delete(what));
    return answer;
  }
}
