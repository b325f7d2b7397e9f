import type { ReferenceDate } from '@core/time/reference-date';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { type EventTime, eventTimeOf } from './event-time';

/** In the order of lists. */
const titles = new Map<EventTime, string>([
  ['ONGOING', $localize`:@@orgselect_lib.popup.ongoing_events:Ongoing events`],
  ['NONE', $localize`:@@orgselect_lib.popup.communites:Communities`],
  ['UPCOMING', $localize`:@@orgselect_lib.popup.upcoming_events:Upcoming events`],
  ['PAST', $localize`:@@orgselect_lib.popup.past_events:Past events`],
  ['CLOSED', $localize`:@@orgselect_lib.popup.closed_events:Closed events`],
]);

/** As lists show them. Of what is over, the latest comes first; communities stay in the order of the address book. */
export function eventsByTime(events: readonly OrganizationModel[], now: ReferenceDate) {
  const start = ({ occurs }: OrganizationModel) => (occurs.isEmpty() ? 0 : occurs.start.getTime());
  const sorted = [...events].sort((a, b) => start(a) - start(b));
  return [...titles].map(([time, title]) => {
    const found = sorted.filter((event) => eventTimeOf(event, now) === time);
    return { title, events: time === 'PAST' || time === 'CLOSED' ? found.reverse() : found };
  });
}
