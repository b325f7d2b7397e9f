import { inject, Injectable } from '@angular/core';
import { type OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import { type Attendee, type AttendeeList, LectureAttendeeListService } from '@repositories/enrollment/lecture-attendee-list.service';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { constrainedCourse } from '@repositories/lecture/lecture-fields';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { byPersonSortKey } from '@repositories/org-profile/person';
import { Course } from '@repositories/organization/course';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import type { PersonBadge } from '@ui-kit/people/person.component';
import { combineLatest, EMPTY, filter, map, type Observable, switchMap } from 'rxjs';

export interface SessionAttendees {
  readonly organization: OrganizationModel;
  readonly lecture: LectureModel;
  /** How people take part in the session. */
  readonly course: Course;
  readonly list: AttendeeList;
  /** Those whom the user may see, by name. */
  readonly people: readonly (Attendee & { readonly profile: OrgProfileProjection })[];
  /** Not all could be read: `people` may be too few, or those of an earlier read. */
  readonly hasFailed: boolean;
}

/** The attendees of a session with their profiles, for the list of them and for the choice. */
@Injectable({ providedIn: 'root' })
export class SessionAttendeesService {
  private readonly organizations = inject(OrganizationService);
  private readonly lectures = inject(EventLectureService);
  private readonly lists = inject(LectureAttendeeListService);
  private readonly profiles = inject(OrgProfileService);

  /** Says nothing until all is read, or has failed. */
  attendees(orgEventId: OrgEventId): Observable<SessionAttendees> {
    const { orgId } = orgEventId;
    return combineLatest([
      this.organizations.organizationModel(orgId, true),
      this.lectures.lectureModel(orgEventId, true),
      this.lists.list(orgEventId, true),
    ]).pipe(
      switchMap(([organization, lecture, list]) => {
        if (!organization || !lecture || !list || list.isLoading) return EMPTY;
        const ids = list.array.map(({ profileId }) => OrgProfileId.make(orgId, profileId));
        return this.profiles.orgProfileProjectionArray(ids, true).pipe(
          filter((profiles) => profiles.every((it) => !!it)),
          map((profiles) => ({
            organization,
            lecture,
            course: constrainedCourse(lecture, organization.course),
            list,
            people: list.array
              .map((attendee, i) => ({ ...attendee, profile: profiles[i]! }))
              .filter(({ profile }) => profile.isNormal())
              .sort((a, b) => byPersonSortKey(a.profile, b.profile)),
            hasFailed: list.status === 'ERROR' || [lecture, ...profiles].some((it) => it.isSpecialNetwork()),
          })),
        );
      }),
    );
  }
}

const onSite: PersonBadge = { icon: 'kiv-location', label: $localize`:@@onsite_participant:On-site participant` };
const virtual: PersonBadge = { icon: 'kiv-videocam', label: $localize`:@@virtual_participant:Virtual participant` };

/** How somebody takes part, where there is more than one way. */
export function attendanceBadge({ isLocal }: Pick<Attendee, 'isLocal'>, course: Course): PersonBadge | undefined {
  if (course !== Course.HYBRID) return undefined;
  return isLocal(course) ? onSite : virtual;
}
