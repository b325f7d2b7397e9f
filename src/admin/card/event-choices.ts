import { categoryLabel } from '@repositories/organization/category-label';
import { Course } from '@repositories/organization/course';
import type { EventSource } from '../frame/console-page';
import type { Choice } from './settings-card';

/** How one person takes part. */
export const courseLabels: Readonly<Record<Course, string>> = {
  [Course.ON_PREMISE]: $localize`:@@onsite:On-site`,
  [Course.ONLINE]: $localize`:@@org_admin.tickets.online_only:Online only`,
  [Course.HYBRID]: $localize`:@@org_admin.tickets.both:Both`,
};
export const courseChoices = Course.values.map((it) => ({ value: Course.toJson(it), label: courseLabels[it] }));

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

/** The categories of sponsors of an event; the first choice is for those who are none. */
export function sponsorChoices({ sponsorOrder, sponsorLabels }: Pick<EventSource, 'sponsorOrder' | 'sponsorLabels'>) {
  const none = { value: null, label: $localize`:@@org_admin.vendors.no_sponsor:Not a sponsor` };
  return [none, ...sponsorOrder.map((value) => ({ value, label: sponsorLabels.get(value) || value }))];
}

/** The categories of exhibitors of an event; the first choice is for those who are none. */
export function exhibitorChoices({ vendorOrder, vendorLabels }: Pick<EventSource, 'vendorOrder' | 'vendorLabels'>) {
  const none = { value: null, label: $localize`:@@org_admin.vendors.no_exhibitor:Not an exhibitor` };
  return [none, ...vendorOrder.map((value) => ({ value, label: vendorLabels.get(value) || value }))];
}
