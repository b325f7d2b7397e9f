import type { GridFields } from '../../records/grid';
import { present } from '../../records/present';
import type { Caller } from '../../server/protocol';
import { findEvent } from '../../records/event-access';

/** The names that an event has for tickets and categories: tables are sorted by them. */
export function labelFields(
  caller: Caller,
  orgId: string,
): GridFields<{ readonly tickets?: readonly string[] | null; readonly category?: string | null }> {
  const { ticketLabels, categoryLabels } = present(findEvent(caller, orgId), caller, false);
  return {
    ticket: ({ tickets }) => tickets?.map((it) => ticketLabels?.[it] ?? it),
    category: ({ category }) => categoryLabels?.[category ?? ''],
  };
}
