import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { OrgProfileJson } from '../org-profile/org-profile.api';

/** How somebody takes part in a session. The app itself sets PENDING and REMOVING while a change is under way. */
export const EnrollmentState = stringEnum('EnrollmentState', ['NONE', 'ENROLLED', 'WAITLIST', 'PENDING', 'REMOVING', 'CONFLICT'], 'NONE');
export type EnrollmentState = EnumValue<typeof EnrollmentState>;

/** The result of a change. */
export const EnrollmentResolution = stringEnum('EnrollmentResolution', ['ENROLLED', 'WAITLIST', 'REMOVED', 'INSUFFICIENT_CREDIT']);
export type EnrollmentResolution = EnumValue<typeof EnrollmentResolution>;

export const CheckInResolution = stringEnum('CheckInResolution', ['CHECKED_IN', 'WAITLISTED', 'NOT_ENROLLED', 'OVER_CAPACITY']);
export type CheckInResolution = EnumValue<typeof CheckInResolution>;

export interface AttendeeJson {
  readonly profileId: string;
  /** Attends on site, if the session is hybrid. */
  readonly isLocal?: boolean;
  readonly checkInCount?: number;
}

/** Without `profileId` it is the enrollment of the logged-in user. */
export interface EnrollmentJson extends Partial<AttendeeJson> {
  readonly chatId: string;
  readonly state?: ReturnType<typeof EnrollmentState.toJson>;
  readonly mtime: number;
  readonly isSpeaker?: boolean;
  readonly isJailed?: boolean;
  /** In credits. */
  readonly cost?: number;
}

/**
 * A question to the user before a seat changes, or a notice that there is no seat. Confirming sends the change that it describes; that of
 * a session without a free seat is to join online.
 */
export type EnrollmentConfirmationRequest = { readonly chatId: string; readonly isLocal: boolean; readonly isAdd: boolean } & (
  | {
      readonly requestType: 'WILL_UNSUBSCRIBE';
      readonly orgId: string;
      /** The sessions at the same time, which the user would leave. */
      readonly events: readonly string[];
    }
  | { readonly requestType: 'CAPACITY_REACHED' }
);

/** The result of a change of the user's own seats. */
export interface EnrollmentAnswer {
  readonly enrollment: readonly EnrollmentJson[];
  /** Chats of sessions that the user's credit does not suffice for. */
  readonly insufficientCredit?: readonly string[];
  readonly confirmationRequests?: readonly EnrollmentConfirmationRequest[];
}

interface LectureRequest {
  readonly orgId: string;
  readonly eventId: string;
}
type AttendeeRequest = LectureRequest & { readonly profileId: string };

export const enrollmentApi = {
  enroll: call<
    {
      readonly add?: { readonly chatIdArray: readonly string[]; readonly isLocal: boolean };
      readonly remove?: readonly string[];
      readonly confirmed: boolean;
    },
    EnrollmentAnswer
  >()({ url: '/api/v1/org/lecture/enroll', log: 'Enroll', reasonEnum: reasonEnum('EnrollLectureReason'), payload: ['enrollment'] }),

  list: call<
    LectureRequest & { readonly cursor: string | null; readonly limit: number },
    {
      readonly enrollment: {
        readonly enrolled: readonly AttendeeJson[];
        /** Those on this page who wait for a seat, for organisers and speakers. */
        readonly waitlist?: readonly AttendeeJson[];
        /** The number of attendees on site. */
        readonly count: number;
        readonly remoteCount: number;
        /** How many attendees of this page are hidden from the user. */
        readonly hiddenCount: number;
        readonly capacity: number | null;
      };
      readonly cursor?: string | null;
      readonly more: boolean;
    }
  >()({
    url: '/api/v2/org/lecture/enroll/read',
    log: 'Get lecture enrollment',
    reasonEnum: reasonEnum('ReadLectureEnrollmentReason'),
    payload: ['enrollment'],
  }),

  add: call<AttendeeRequest & { readonly isLocal: boolean }>()({
    url: '/api/v1/org/admin/lecture/enroll/add',
    log: 'Add attendee',
    reasonEnum: reasonEnum('AddAttendeeReason'),
  }),
  remove: call<AttendeeRequest>()({
    url: '/api/v1/org/admin/lecture/enroll/remove',
    log: 'Remove attendee',
    reasonEnum: reasonEnum('RemoveAttendeeReason'),
    doneReasons: ['NOT_FOUND'],
  }),

  /** Without `force`, only people who have a seat are checked in. Whoever is in already gets the same answer again. */
  checkIn: call<
    LectureRequest & { readonly force: boolean } & ({ readonly profileId: string } | { readonly code: string }),
    {
      readonly profile: OrgProfileJson;
      readonly resolution: ReturnType<typeof CheckInResolution.toJson>;
      readonly enrollment?: EnrollmentJson;
    }
  >()({
    url: '/api/v1/org/admin/lecture/enroll/check-in',
    log: 'Check in attendee',
    reasonEnum: reasonEnum('CheckInLectureReason'),
    payload: ['profile'],
  }),
  checkInCount: call<LectureRequest, { readonly checkIns: number; readonly capacity: number | null }>()({
    url: '/api/v1/org/admin/lecture/enroll/check-in/count',
    log: 'Get count of attendee check-ins',
    reasonEnum: reasonEnum('ReadCheckInCountReason'),
    payload: ['checkIns'],
  }),
};
