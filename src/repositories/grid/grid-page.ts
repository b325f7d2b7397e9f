import type { Reply, ReplyExtras } from '@core/requests/call';
import { map, type Observable, of, type OperatorFunction, switchMap } from 'rxjs';
import type { GridRest } from './grid.api';

export interface GridPage<Row> {
  readonly rows: readonly Row[];
  readonly total: number;
}

/**
 * Turns the reply of a table's call into its page, or into undefined if it has failed. `follow` stores the records, and emits their current
 * versions: `http.post(api.grid, request).pipe(gridPage((reply) => this.current(this.put(orgId, reply.tickets, reply))))`.
 */
export function gridPage<Rep extends GridRest, Row>(
  follow: (reply: Rep & ReplyExtras) => Observable<readonly Row[]>,
): OperatorFunction<Reply<Rep, string>, GridPage<Row> | undefined> {
  return switchMap((reply) => (reply.success ? follow(reply).pipe(map((rows) => ({ rows, total: reply.total }))) : of(undefined)));
}
