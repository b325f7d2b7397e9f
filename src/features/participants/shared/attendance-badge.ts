import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { Course } from '@repositories/organization/course';
import type { PersonBadge } from '@ui-kit/people/person.component';

const onSite: PersonBadge = { icon: 'kiv-location', label: $localize`:@@onsite_participant:On-site participant` };
const virtual: PersonBadge = { icon: 'kiv-videocam', label: $localize`:@@virtual_participant:Virtual participant` };

/** The badge for how somebody takes part in an event or a session, if there is more than one way. */
export function attendanceBadge({ isLocal }: Pick<OrgProfileProjection, 'isLocal'>, course: Course): PersonBadge | undefined {
  if (course !== Course.HYBRID) return undefined;
  return isLocal(course) ? onSite : virtual;
}
