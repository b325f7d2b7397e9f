/*
 * Places an event in time relative to `now`; the first check that matches decides.
 */
import type { ReferenceDate } from '@core/time/reference-date';
import type { OrganizationModel } from '@repositories/organization/organization.service';

/** NONE is a community, which has no dates. */
export type EventTime = 'CLOSED' | 'NONE' | 'UPCOMING' | 'ONGOING' | 'PAST';

export function eventTimeOf({ isDisabled, occurs }: OrganizationModel, now: ReferenceDate): EventTime {
  if (isDisabled) return 'CLOSED';
  // Must come before `start` and `end` are read. A disabled community has already returned CLOSED.
  if (occurs.isEmpty()) return 'NONE';
  if (now.isFuture(occurs.start)) return 'UPCOMING';
  return now.isPast(occurs.end) ? 'PAST' : 'ONGOING';
}
