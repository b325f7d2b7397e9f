import type { Reply, ReplyExtras } from '@core/requests/call';
import { map, type Observable, of, type OperatorFunction, scan, switchMap } from 'rxjs';
import type { GridRest } from './grid.api';

export interface GridPage<Row> {
  readonly rows: readonly Row[];
  readonly total: number;
}

/**
 * Turns the reply of a table's call into its page, or into undefined if it has failed. `follow` stores the records, and emits their current
 * versions: `http.post(api.grid, request).pipe(gridPage((reply) => this.current(this.put(orgId, reply.tickets, reply))))`. Those that are deleted
 * meanwhile no longer count.
 */
export function gridPage<Rep extends GridRest, Row>(
  follow: (reply: Rep & ReplyExtras) => Observable<readonly Row[]>,
): OperatorFunction<Reply<Rep, string>, GridPage<Row> | undefined> {
  return switchMap((reply) => {
    if (!reply.success) return of(undefined);
    return follow(reply).pipe(
      scan((held, rows) => ({ rows, most: Math.max(held.most, rows.length) }), { rows: [] as readonly Row[], most: 0 }),
      map(({ rows, most }) => ({ rows, total: reply.total - (most - rows.length) })),
    );
  });
}
