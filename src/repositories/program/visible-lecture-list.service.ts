import { inject, Injectable } from '@angular/core';
import { combineLatest, distinctUntilKeyChanged, ignoreElements, map, merge, type Observable, of, switchMap } from 'rxjs';
import type { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { OrgAnonJwt } from '@core/session/jwt';
import { LoginService } from '@core/session/login.service';
import { combinedStatus, StatusArray } from '@core/store/status-array';
import { type EnrollmentModel, EnrollmentService } from '../enrollment/enrollment.service';
import { EventLectureService, type LectureModel } from '../lecture/lecture.service';
import { type LectureInviteModel, LectureInviteService } from '../lecture-invite/lecture-invite.service';
import { OrgProfileService } from '../org-profile/org-profile.service';
import { OrganizationService } from '../organization/organization.service';
import { isLectureVisible, type LectureViewer, type PublishedFor } from './lecture-visibility';

/** A lecture with the data that is specific to the user. */
export interface VisibleLecture {
  readonly lecture: LectureModel;
  readonly enrollment?: EnrollmentModel;
  readonly invite?: LectureInviteModel;
}

type Lectures = Observable<StatusArray<LectureModel>>;
type VisibleLectures = Observable<StatusArray<VisibleLecture>>;

/** The lectures that the user gets to see, of all that the backend sends. */
@Injectable({ providedIn: 'root' })
export class VisibleLectureListService {
  private readonly login = inject(LoginService);
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly lectures = inject(EventLectureService);
  private readonly enrollments = inject(EnrollmentService);
  private readonly invites = inject(LectureInviteService);

  /** The event's programme. */
  userList(orgId: string): VisibleLectures {
    return this.visible(orgId, this.lectures.list(orgId, true), 'SCHEDULE');
  }

  listSpeaker(orgProfileId: OrgProfileId): VisibleLectures {
    return this.visible(orgProfileId.orgId, this.lectures.listSpeaker(orgProfileId, true), 'SCHEDULE');
  }

  listVendor(orgVendorId: OrgVendorId): VisibleLectures {
    return this.visible(orgVendorId.orgId, this.lectures.listVendor(orgVendorId, true), 'VENDOR');
  }

  /** The given lectures, without those that need an invitation which the user does not have. */
  listArray(orgId: string, lectures: Lectures): VisibleLectures {
    return this.withSeats(orgId, lectures).pipe(
      map((items) => items.filter(({ lecture, invite }) => !!invite || !lecture.isInviteRequired)),
    );
  }

  /** One lecture, whether the programme lists it or not. Seats come with the full list, so the status is PARTIAL until that is loaded. */
  single(lecture: LectureModel): VisibleLectures {
    const { orgId } = lecture.getId();
    const alone = this.lectures.list(orgId, true).pipe(
      distinctUntilKeyChanged('status'),
      map(({ status }) => new StatusArray([lecture], status === 'INITIAL' ? 'PARTIAL' : status)),
    );
    return this.withSeats(orgId, alone);
  }

  private withSeats(orgId: string, lectures: Lectures): VisibleLectures {
    return combineLatest([lectures, this.invitations(orgId), this.enrollments.lectureEnrollmentMap(orgId)]).pipe(
      map(([{ array, status }, invitations, enrollments]) => {
        const inviteById = new Map(invitations.array.map((invite) => [invite.getId(), invite]));
        const items = array.map((lecture) => {
          const id = lecture.getId();
          return { lecture, enrollment: enrollments.get(id), invite: inviteById.get(id) };
        });
        return new StatusArray(items, combinedStatus(status, invitations.status));
      }),
    );
  }

  private visible(orgId: string, lectures: Lectures, publishedFor: PublishedFor): VisibleLectures {
    const visible = combineLatest([lectures, this.organizations.organizationModel(orgId, true), this.viewer(orgId)]).pipe(
      map(([lectures, organization, viewer]) => {
        if (!organization || !viewer) return StatusArray.makeInitial<LectureModel>();
        // Without the event's settings it is not known which lectures are hidden.
        if (!organization.isNormal()) return new StatusArray<LectureModel>([], 'ERROR');
        return lectures.filter((lecture) => isLectureVisible(lecture, organization, viewer, publishedFor));
      }),
    );
    return this.listArray(orgId, visible);
  }

  /** Undefined while it is not known. */
  private viewer(orgId: string): Observable<LectureViewer | undefined> {
    const { jwt } = this.login;
    const isVisitor = jwt instanceof OrgAnonJwt && jwt.orgId === orgId;
    const holder = isVisitor ? of(jwt) : this.profiles.ownProfileModelIf(orgId, true);
    // As long as the user's tickets cannot be read, the programme is that of somebody without any.
    const isFailed = this.profiles.ownProfileModel(orgId, false).pipe(map((profile) => !!profile?.isSpecialNetwork()));
    return combineLatest([holder, isFailed, this.enrollments.lectureEnrollmentMap(orgId)]).pipe(
      map(([known, isFailed, enrollments]) =>
        known === undefined && !isFailed ? undefined : { tickets: known ? known.tickets : undefined, enrollments },
      ),
    );
  }

  /** The user's invitations. Their lectures are read as well, because the full list may lack them. */
  private invitations(orgId: string): Observable<StatusArray<LectureInviteModel>> {
    if (!this.login.isLoggedIn()) return of(new StatusArray<LectureInviteModel>([], 'COMPLETE'));
    return this.invites.list(orgId, true).pipe(
      switchMap((invites) => {
        const eventIds = invites.array.map((invite) => invite.getId());
        return merge(of(invites), this.lectures.lectureModelArray(eventIds, true).pipe(ignoreElements()));
      }),
    );
  }
}
