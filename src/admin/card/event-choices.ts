import { categoryLabel } from '@repositories/organization/category-label';
import type { EventSource } from '../frame/console-page';
import type { Choice } from './settings-card';

/** The kinds of tickets of an event. */
export function ticketChoices({ tickets, ticketLabels }: Pick<EventSource, 'tickets' | 'ticketLabels'>): readonly Choice<string>[] {
  return tickets.toArray().map((value) => ({ value, label: ticketLabels.get(value) || value }));
}

/** The categories of participants of an event. */
export function categoryChoices(
  event: Pick<EventSource, 'categories' | 'categoryLabels' | 'categoryShortLabels'>,
): readonly Choice<string>[] {
  return event.categories.toArray().map((value) => ({ value, label: categoryLabel(event, value) ?? value }));
}
