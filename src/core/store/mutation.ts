import { map, Observable, shareReplay, startWith } from 'rxjs';
import { Reply } from '../requests/call';
import type { Mutation } from './entity-store';

/** Follows one change to its end; it is sent even if nobody listens. `take` gets the answer if the backend agreed. */
export function followMutation<Rep, R extends string, T>(
  answer: Observable<Reply<Rep, R>>,
  take: (reply: Extract<Reply<Rep, R>, { readonly success: true }>) => T,
): Observable<Mutation<T, R>> {
  const states = answer.pipe(
    map((reply): Mutation<T, R> => {
      if (reply.success) return { status: 'SUCCESS', model: take(reply as Extract<Reply<Rep, R>, { readonly success: true }>) };
      return { status: 'ERROR', reason: reply.reason, message: reply.message };
    }),
    startWith<Mutation<T, R>>({ status: 'LOADING' }),
    shareReplay(1),
  );
  states.subscribe();
  return states;
}
