import type { ReferenceDate } from '@core/time/reference-date';
import type { OrganizationModel } from '@repositories/organization/organization.service';

/** NONE is a community, which has no dates. */
export type EventTime = 'CLOSED' | 'NONE' | 'UPCOMING' | 'ONGOING' | 'PAST';

export function timeOf({ isDisabled, occurs }: OrganizationModel, now: ReferenceDate): EventTime {
  if (isDisabled) return 'CLOSED';
  if (occurs.isEmpty()) return 'NONE';
  if (now.isFuture(occurs.start)) return 'UPCOMING';
  return now.isPast(occurs.end) ? 'PAST' : 'ONGOING';
}

const timesInOrder: readonly EventTime[] = ['ONGOING', 'NONE', 'UPCOMING', 'PAST', 'CLOSED'];

/** As lists show them. Of what is over, the latest comes first; communities stay in the order of the address book. */
export function eventsByTime(events: readonly OrganizationModel[], now: ReferenceDate) {
  const start = ({ occurs }: OrganizationModel) => (occurs.isEmpty() ? 0 : occurs.start.getTime());
  const sorted = [...events].sort((a, b) => start(a) - start(b));
  return timesInOrder.map((time) => {
    const found = sorted.filter((event) => timeOf(event, now) === time);
    return { time, events: time === 'PAST' || time === 'CLOSED' ? found.reverse() : found };
  });
}
