import { concatMap, map, type Observable, of, shareReplay, startWith, tap } from 'rxjs';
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
      /** How it ends after all, if the answer was too late. */
      readonly late?: Observable<Mutation<M, Reason>>;
    } & Pick<ReplyExtras, 'message' | 'extra'>);

type Success<Rep, R extends string> = Extract<Reply<Rep, R>, { readonly success: true }>;
type Failure<R extends string> = Extract<Reply<unknown, R>, { readonly success: false }>;

/** What a reply says of a change. `take` gets a success, also a late one, whether anybody listens or not. */
export function endOf<Rep, R extends string, T>(reply: Reply<Rep, R>, take: (reply: Success<Rep, R>) => T): Mutation<T, R> {
  if (reply.success) return { status: 'SUCCESS', model: take(reply as Success<Rep, R>) };
  const { reason, message, extra, isUncertain, isOutage } = reply;
  const late = reply.late?.pipe(
    map((end) => endOf(end, take)),
    shareReplay(1),
  );
  late?.subscribe();
  return { status: 'ERROR', reason, message, extra, isOutage, ...(isUncertain && { isUncertain }), ...(late && { late }) };
}

/** Goes on once a change has worked, also if that is known late: `change.pipe(concatMap((end) => andThen(end, next)))`. */
export function andThen<A, B, R extends string>(
  end: Mutation<A, R>,
  next: (model: A) => Observable<Mutation<B, R>>,
): Observable<Mutation<B, R>> {
  if (end.status === 'SUCCESS') return next(end.model);
  return of(end.status === 'ERROR' ? { ...end, late: end.late?.pipe(concatMap((it) => andThen(it, next))) } : end);
}

/** For a call that does not return what it has made or changed. */
export function withModel<T, R extends string>(end: Mutation<unknown, R>, model: T): Mutation<T, R> {
  if (end.status === 'SUCCESS') return { ...end, model };
  return end.status === 'ERROR' ? { ...end, late: end.late?.pipe(map((it) => withModel(it, model))) } : end;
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
