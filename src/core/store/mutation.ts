import { map, type Observable, shareReplay, startWith } from 'rxjs';
import type { Reply } from '../requests/call';
import type { Mutation } from './entity-store';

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
