import type { Reply } from '@core/requests/call';
import { EMPTY, expand, map, type Observable, of, toArray } from 'rxjs';
import type { GridRest } from './grid.api';
import { type GridSelection, isSelected } from './grid-selection.api';
import type { GridCondition, GridFilter, GridState } from './grid-state.api';

/** So many rows are read at a time. */
const LARGE_PAGE = 500;

/**
 * The ids of the selected rows, or of those among them that meet a condition; undefined if they could not be read. `read` asks for a page of
 * the table. Emits once.
 */
export function selectedIds<Rep extends GridRest>(
  selection: GridSelection,
  read: (state: GridState) => Observable<Reply<Rep, string>>,
  idsOf: (reply: Rep & { readonly atime?: number }) => readonly string[],
  condition?: GridFilter | GridCondition,
): Observable<readonly string[] | undefined> {
  if (selection.mode === 'PICKED' && !condition) return of(selection.ids);
  const wanted = selection.mode === 'PICKED' ? undefined : selection.filter;
  const filter: GridFilter | undefined = condition ? { logic: 'and', filters: [condition, ...(wanted ? [wanted] : [])] } : wanted;
  const page = (skip: number) => read({ skip, take: LARGE_PAGE, sort: [], filter });
  return page(0).pipe(
    expand((reply, i) => (reply.success && reply.more ? page((i + 1) * LARGE_PAGE) : EMPTY)),
    toArray(),
    map((replies) => {
      const found = replies.flatMap((reply) => (reply.success ? idsOf(reply) : []));
      return replies.every((it) => it.success) ? [...new Set(found)].filter((id) => isSelected(selection, id)) : undefined;
    }),
  );
}
