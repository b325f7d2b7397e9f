import { map, type Observable, shareReplay, startWith, tap } from 'rxjs';
import type { Reply, ReplyExtras } from '../requests/call';

/** One change, from its request to the backend's answer. */
export type Mutation<M = unknown, Reason extends string = string> =
  | { readonly status: 'LOADING' }
  | { readonly status: 'SUCCESS'; readonly model: M }
  | ({
      readonly status: 'ERROR';
      readonly reason?: Reason;
      /** The change may have been made, because an answer was lost. */
      readonly isUncertain?: true;
      /** The backend was unreachable. */
      readonly isOutage?: true;
    } & Pick<ReplyExtras, 'message' | 'extra'>);

type Success<Rep, R extends string> = Extract<Reply<Rep, R>, { readonly success: true }>;
type Failure<R extends string> = Extract<Reply<unknown, R>, { readonly success: false }>;

/** What a reply says of a change. `take` makes the model of a success. */
export function endOf<Rep, R extends string, T>(reply: Reply<Rep, R>, take: (reply: Success<Rep, R>) => T): Mutation<T, R> {
  if (reply.success) return { status: 'SUCCESS', model: take(reply as Success<Rep, R>) };
  const { reason, message, extra, isUncertain, isOutage } = reply;
  return { status: 'ERROR', reason, message, extra, isOutage, ...(isUncertain && { isUncertain }) };
}

/** Tracks a change until it ends; the request is sent even without subscribers. One of the two callbacks gets the response. */
export function followMutation<Rep, R extends string, T>(
  answer: Observable<Reply<Rep, R>>,
  take: (reply: Success<Rep, R>) => T,
  fail?: (reply: Failure<R>) => void,
): Observable<Mutation<T, R>> {
  const states = answer.pipe(
    tap((reply) => !reply.success && fail?.(reply)),
    map((reply) => endOf(reply, take)),
    startWith<Mutation<T, R>>({ status: 'LOADING' }),
    shareReplay(1),
  );
  states.subscribe();
  return states;
}
