import { inject, Injectable } from '@angular/core';
import { type OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import {
  type Attendee,
  ATTENDEE_PAGE_SIZE,
  type AttendeeList,
  LectureAttendeeListService,
} from '@repositories/enrollment/lecture-attendee-list.service';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { constrainedCourse } from '@repositories/lecture/read-lecture';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { byPersonSortKey } from '@repositories/org-profile/person';
import type { Course } from '@repositories/organization/course';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, distinctUntilChanged, EMPTY, filter, map, type Observable, switchMap } from 'rxjs';

export interface SessionAttendees {
  readonly organization: OrganizationModel;
  readonly lecture: LectureModel;
  /** How people take part in the session. */
  readonly course: Course;
  readonly list: AttendeeList;
  /** The attendees whom the user may see. A list of several pages keeps the backend's order, so that new rows come at its end. */
  readonly people: readonly (Attendee & { readonly profile: OrgProfileProjection })[];
  /** Loading failed in part: `people` may be incomplete or out of date. */
  readonly hasFailed: boolean;
  /** Some of the requested people are still loading. */
  readonly isLoading: boolean;
}

/** The attendees of a session with their profiles, for the attendee list and the attendee selection. */
@Injectable({ providedIn: 'root' })
export class SessionAttendeesService {
  private readonly organizations = inject(OrganizationService);
  private readonly lectures = inject(EventLectureService);
  private readonly lists = inject(LectureAttendeeListService);
  private readonly profiles = inject(OrgProfileService);

  /** Loads further pages until there are `wanted` people. Does not emit until the first page has loaded or failed. */
  attendees(orgEventId: OrgEventId, wanted: Observable<number>): Observable<SessionAttendees> {
    return combineLatest([this.readSoFar(orgEventId), wanted]).pipe(
      map(([read, count]) => {
        const isShort = read.list.isStatusPartial && read.people.length < count;
        if (isShort && !read.isLoading) this.lists.loadMore(read.list, count - read.people.length);
        return { read, isShort };
      }),
      distinctUntilChanged((a, b) => a.read === b.read && a.isShort === b.isShort),
      map(({ read, isShort }) => ({ ...read, isLoading: read.isLoading || isShort })),
    );
  }

  private readSoFar(orgEventId: OrgEventId): Observable<SessionAttendees> {
    const { orgId } = orgEventId;
    return combineLatest([
      this.organizations.organizationModel(orgId, true),
      this.lectures.lectureModel(orgEventId, true),
      this.lists.list(orgEventId, true),
    ]).pipe(
      switchMap(([organization, lecture, list]) => {
        if (!organization || !lecture || !list || list.isStatusInitial) return EMPTY;
        const isOnePage = list.localCount + list.remoteCount <= ATTENDEE_PAGE_SIZE;
        const ids = list.array.map(({ profileId }) => OrgProfileId.make(orgId, profileId));
        return this.profiles.orgProfileProjectionArray(ids, true).pipe(
          filter((profiles) => profiles.slice(0, ATTENDEE_PAGE_SIZE).every((it) => !!it)),
          map((profiles) => {
            const people = profiles.flatMap((profile, i) => (profile?.isNormal() ? { ...list.array[i]!, profile } : []));
            return {
              organization,
              lecture,
              course: constrainedCourse(lecture, organization.course),
              list,
              people: isOnePage ? people.sort((a, b) => byPersonSortKey(a.profile, b.profile)) : people,
              hasFailed: list.status === 'ERROR' || [lecture, ...profiles].some((it) => it?.isSpecialNetwork()),
              isLoading: profiles.includes(undefined),
            };
          }),
        );
      }),
    );
  }
}
