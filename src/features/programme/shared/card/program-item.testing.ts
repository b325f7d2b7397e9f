import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { ClockService } from '@core/time/clock.service';
import { ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import type { LectureInviteJson } from '@repositories/lecture-invite/lecture-invite.api';
import { LectureInviteService } from '@repositories/lecture-invite/lecture-invite.service';
import type { LectureJson } from '@repositories/lecture/lecture.api';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import type { OrgAccessPermissions } from '@repositories/org-access/org-access-permissions.service';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import type { ProgramItem } from '@repositories/program/lecture-program-data.service';

/** Anna's relation to a one-hour session. By default event and session are hybrid, she is on site, and it begins in a day. */
export interface Situation {
  readonly lecture?: Partial<LectureJson>;
  readonly org?: Partial<OrganizationJson>;
  readonly state?: ReturnType<typeof EnrollmentState.toJson>;
  readonly cost?: number;
  readonly invite?: Pick<LectureInviteJson, 'reply'>;
  readonly isRemote?: boolean;
  readonly access?: Partial<OrgAccessPermissions>;
  readonly minutesAfterStart?: number;
}

/** The input from which the views of a session are made. */
export function programItemOf({ lecture: json, org, state, cost = 0, invite, isRemote, access, minutesAfterStart = -1440 }: Situation) {
  TestBed.configureTestingModule({ providers: provideStoreWith() });
  const start = Date.UTC(2026, 5, 1, 12);
  const ids = { orgId: 'expo', eventId: 'talk', mtime: 1 };
  const period = { start, end: start + 60 * MINUTE };
  const lecture = TestBed.inject(EventLectureService).put('expo', [{ ...ids, name: 'Cold chains', period, ...json }], {})[0]!;
  const chatId = ChatId.fromOrgEventId(lecture.orgEventId);
  const item: ProgramItem = {
    lecture,
    clock: TestBed.inject(ClockService).here,
    isInFuture: true,
    enrollment: state && { chatId, state: EnrollmentState[state], isLocal: !isRemote, isJailed: false, cost, mtime: 1 },
    invite: invite && TestBed.inject(LectureInviteService).put('expo', [{ ...ids, ...invite }], {})[0],
  };
  const anna = { profileId: 'anna', mtime: 1, tickets: [], isLocalWhenHybrid: !isRemote };
  return {
    item,
    org: TestBed.inject(OrganizationService).put('', [{ orgId: 'expo', mtime: 1, course: 'HYBRID', ...org }], {})[0]!,
    now: new ReferenceDate(new Date(start + minutesAfterStart * MINUTE)),
    profile: TestBed.inject(OrgProfileService).put('expo', [anna], {})[0] as OrgProfileModel,
    access: { orgId: 'expo', isVisible: true, isAnonymous: false, isRegistrationEnabled: false, ...access },
  };
}
