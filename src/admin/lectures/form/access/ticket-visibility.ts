export interface TicketOption {
  readonly key: string;
  readonly label: string;
}

export type TicketVisibility =
  | { readonly kind: 'ALL' | 'NONE' }
  /** The names of the first kinds of tickets, and the number of the others. */
  | { readonly kind: 'SOME'; readonly names: string; readonly others: number };

/** How many kinds of tickets are named. */
const named = 3;

/** Who sees a session. The event may have dropped some of the kinds of tickets that are excluded. */
export function ticketVisibility(tickets: readonly TicketOption[], excluded: ReadonlySet<string>): TicketVisibility {
  const admitted = tickets.filter(({ key }) => !excluded.has(key));
  if (admitted.length === tickets.length) return { kind: 'ALL' };
  if (!admitted.length) return { kind: 'NONE' };
  const labels = admitted.flatMap(({ label }) => label || []);
  return { kind: 'SOME', names: labels.slice(0, named).join(', '), others: Math.max(0, labels.length - named) };
}

/** Admits all kinds of tickets; if all are admitted, excludes all. */
export function withAllTickets(tickets: readonly TicketOption[], excluded: ReadonlySet<string>): ReadonlySet<string> {
  return new Set(tickets.some(({ key }) => excluded.has(key)) ? [] : tickets.map(({ key }) => key));
}

export function withTicket(excluded: ReadonlySet<string>, key: string, isAdmitted: boolean): ReadonlySet<string> {
  const others = [...excluded].filter((it) => it !== key);
  return new Set(isAdmitted ? others : [...others, key]);
}
