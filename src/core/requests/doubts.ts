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
import { LONGEST_RUN } from './call';
import type { Refusal } from './refusal';

/**
 * Users wait 15 seconds for a change, but its answer counts for a minute more. Whoever has sent the change notices nothing of that: it answers once,
 * at its real end. `UserAction` and `ErrorNotificationService.follow` say meanwhile that nobody knows, and let the user try again.
 */
interface Doubt {
  /** Changes are numbered in the order in which they are sent. */
  readonly number: number;
  /** What the change ends with if nobody waits any longer. */
  readonly failure: Refusal;
  readonly givenUp: Subject<unknown>;
}

const doubts = new BehaviorSubject<readonly Doubt[]>([]);
let next = 0;
/** The next one when the present task began. */
let first = 0;

function takeNumber(): number {
  if (first === next) queueMicrotask(() => (first = next));
  return next++;
}

/** The number of the next change. */
export const nextChange = () => next;

/** For who is handed a change that was just sent: the number of the first one that was sent within the present task. */
export const firstChangeNow = () => first;

/** What the user reads of the first doubt about the change with this number and those after it; undefined while there is none. */
export function doubtSince(change: number): Observable<Refusal | undefined> {
  return doubts.pipe(
    map((all) => all.find(({ number }) => number >= change)?.failure),
    distinctUntilChanged(),
  );
}

/** Emits when nobody knows how a change ends that is sent from now on. For what then shows the record as it was. */
export function inDoubt(): Observable<Refusal> {
  return defer(() => doubtSince(next)).pipe(
    filter((it) => !!it),
    take(1),
  );
}

/** Before another attempt: ends those changes that are in doubt, as ones of which nobody knows. */
export function giveUpSince(change: number): void {
  doubts.value.filter(({ number }) => number >= change).forEach(({ givenUp }) => givenUp.next(true));
}

/** Ends what it runs as soon as a change of it is in doubt. For what tries again by itself, or goes on without it. */
export function untilDoubt<T>(run: () => ObservableInput<T>): Observable<T> {
  return defer(() => {
    const firstChange = next;
    const doubts = doubtSince(firstChange).subscribe((doubt) => doubt && giveUpSince(firstChange));
    return from(run()).pipe(finalize(() => doubts.unsubscribe()));
  });
}

/** A reply when the user has waited long enough. If it is none yet, `late` is how the change ends after all. */
export type PromptReply<R extends object> = R & { readonly late?: Observable<R> };

let isPrompt = false;

/**
 * Lets a change that is sent within `post` answer with a `PromptReply`: for what tells the user itself whether it was done, as the queue of a chat
 * does, and for what can find out. `settled` then makes one answer of it.
 */
export function promptly<R extends object>(post: () => Observable<R>): Observable<PromptReply<R>> {
  isPrompt = true;
  try {
    return post();
  } finally {
    isPrompt = false;
  }
}

/** The same, unless its caller has asked for prompt replies. */
export function inOneAnswer<R extends object>(replies: Observable<PromptReply<R>>): Observable<R> {
  return isPrompt ? replies : settled(replies);
}

/** Answers once, when it is known how a change has ended. */
export function settled<R extends object>(replies: Observable<PromptReply<R>>): Observable<R> {
  return defer(() => {
    const number = takeNumber();
    return replies.pipe(
      concatMap((reply): Observable<R> => {
        const { late } = reply;
        if (!late) return of(reply);
        const failure: R & Refusal = { ...reply, late: undefined };
        const doubt: Doubt = { number, failure, givenUp: new ReplaySubject(1) };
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
