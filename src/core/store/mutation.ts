import { map, type Observable, shareReplay, startWith } from 'rxjs';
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
      /** Emits when the change was made after all. */
      readonly doneLater?: Observable<unknown>;
    } & Pick<ReplyExtras, 'message' | 'extra'>);

type Success<Rep, R extends string> = Extract<Reply<Rep, R>, { readonly success: true }>;
type Failure<R extends string> = Extract<Reply<unknown, R>, { readonly success: false }>;

export function failedMutation<R extends string>(failure: Failure<R>): Mutation<never, R> {
  const { reason, message, extra, isUncertain, isOutage, doneLater } = failure;
  return { status: 'ERROR', reason, message, extra, isOutage, doneLater, ...(isUncertain && { isUncertain }) };
}

/** For a call that does not return what it has made or changed. */
export function withModel<T, R extends string>(end: Mutation<unknown, R>, model: T): Mutation<T, R> {
  return end.status === 'SUCCESS' ? { ...end, model } : end;
}

/** Tracks a change until it ends; the request is sent even without subscribers. One of the two callbacks gets the response. */
export function followMutation<Rep, R extends string, T>(
  answer: Observable<Reply<Rep, R>>,
  take: (reply: Success<Rep, R>) => T,
  fail?: (reply: Failure<R>) => void,
): Observable<Mutation<T, R>> {
  const states = answer.pipe(
    map((reply): Mutation<T, R> => {
      if (reply.success) return { status: 'SUCCESS', model: take(reply as Success<Rep, R>) };
      fail?.(reply);
      return failedMutation(reply);
    }),
    startWith<Mutation<T, R>>({ status: 'LOADING' }),
    shareReplay(1),
  );
  states.subscribe();
  return states;
}
