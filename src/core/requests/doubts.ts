import {
  BehaviorSubject,
  concatMap,
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  finalize,
  from,
  map,
  merge,
  NEVER,
  type Observable,
  type ObservableInput,
  of,
  ReplaySubject,
  type Subject,
  switchMap,
  take,
  timer,
} from 'rxjs';
import { type Call, LONGEST_RUN } from './call';
import type { Refusal } from './refusal';

/**
 * Users wait 15 seconds for a change, but its answer counts for a minute more. Whoever has sent the change notices nothing of that: it answers once,
 * at its real end. `UserAction` and `ErrorNotificationService.follow` say meanwhile that nobody knows, and let the user try again.
 */
interface Doubt {
  /** By `performance.now()`. */
  readonly sentAt: number;
  /** What the change ends with if nobody waits any longer. */
  readonly failure: Refusal;
  readonly givenUp: Subject<unknown>;
}

const doubts = new BehaviorSubject<readonly Doubt[]>([]);

/** What the user reads of the first doubt about a change that was sent since then; undefined while there is none. */
export function doubtSince(time: number): Observable<Refusal | undefined> {
  return doubts.pipe(
    map((all) => all.find(({ sentAt }) => sentAt >= time)?.failure),
    distinctUntilChanged(),
  );
}

/** Emits when nobody knows how a change ends that is sent from now on. For what then shows the record as it was. */
export function inDoubt(): Observable<Refusal> {
  return defer(() => doubtSince(performance.now())).pipe(
    filter((it) => !!it),
    take(1),
  );
}

/** Before another attempt: ends the changes in doubt that were sent since then, as ones of which nobody knows. */
export function giveUpSince(time: number): void {
  doubts.value.filter(({ sentAt }) => sentAt >= time).forEach(({ givenUp }) => givenUp.next(true));
}

/** Ends what it runs as soon as a change of it is in doubt. For what tries again by itself, or goes on without it. */
export function untilDoubt<T>(run: () => ObservableInput<T>): Observable<T> {
  return defer(() => {
    const start = performance.now();
    const doubts = doubtSince(start).subscribe((doubt) => doubt && giveUpSince(start));
    return from(run()).pipe(finalize(() => doubts.unsubscribe()));
  });
}

/** A reply when the user has waited long enough. If it is none yet, `late` is how the change ends after all. */
export type PromptReply<R extends object> = R & { readonly late?: Observable<R> };

/**
 * Gives a call that changes something a `PromptReply`. For what tells the user itself whether it was done, as the queue of a chat does, and for
 * what can find out: `settled` then makes one answer of it.
 */
export function promptly<Req extends object, Rep extends object, N extends string, R extends string>(
  call: Call<Req, Rep, N, R>,
): Call<Req, Rep, N, R> {
  return { ...call, isPrompt: true };
}

/** Answers once, when it is known how a change has ended. */
export function settled<R extends object>(replies: Observable<PromptReply<R>>): Observable<R> {
  return defer(() => {
    const sentAt = performance.now();
    return replies.pipe(
      concatMap((reply): Observable<R> => {
        const { late } = reply;
        if (!late) return of(reply);
        const failure: R & Refusal = { ...reply, late: undefined };
        const doubt: Doubt = { sentAt, failure, givenUp: new ReplaySubject(1) };
        doubts.next([...doubts.value, doubt]);
        return merge(late, doubt.givenUp.pipe(map(() => failure))).pipe(
          take(1),
          finalize(() => doubts.next(doubts.value.filter((it) => it !== doubt))),
        );
      }),
    );
  });
}

/**
 * For a change whose answer is lost, as the backend may go on with it: it then ends with that answer, if it comes after all, or with what `done`
 * emits once the record shows the change. After a minute with a connection, nobody knows more than the `reply` says.
 */
export function orShown<R extends Partial<Refusal>>(
  reply: PromptReply<R>,
  done: Observable<R>,
  isConnected: Observable<boolean>,
): PromptReply<R> {
  const { late = EMPTY, ...unknown } = reply;
  const answer = late.pipe(filter((end) => !end.isUncertain));
  const isOver = isConnected.pipe(
    distinctUntilChanged(),
    switchMap((it) => (it ? timer(LONGEST_RUN) : NEVER)),
  );
  return { ...reply, late: merge(answer, done, isOver.pipe(map(() => unknown as unknown as R))).pipe(take(1)) };
}
