/*
 * Declares the wire format of session invitations and the three backend calls that read them by
 * id, list them page by page and answer one. `LectureInviteService` hands the whole object to
 * `entityService` and posts `answer` itself, so the types here bind both the store and the
 * answering code.
 */
import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { EnrollmentConfirmationRequest, EnrollmentJson } from '../enrollment/enrollment.api';

export const LectureInviteReply = stringEnum('LectureInviteReply', ['YES', 'NO']);
export type LectureInviteReply = EnumValue<typeof LectureInviteReply>;

/** The user's invitation to a session. */
export interface LectureInviteJson {
  /**
   * Carries no organisation: the service combines it with the `orgId` of the request to get an
   * `OrgEventId`.
   */
  readonly eventId: string;
  readonly mtime: number;
  /** Absent until the user has answered. */
  readonly reply?: ReturnType<typeof LectureInviteReply.toJson> | null;
}

export const lectureInviteApi = {
  names: { id: 'eventId', byId: 'lectureInviteById', one: 'lectureInvite', many: 'lectureInvites' },
  read: call<
    { readonly orgId: string; readonly eventIdList: readonly string[] },
    { readonly lectureInviteById: ById<LectureInviteJson> }
  >()({
    url: '/api/v1/org/lecture/invite/read',
    log: 'Read lecture invitations',
    reasonEnum: reasonEnum('ReadLectureInviteReason'),
    payload: ['lectureInviteById'],
  }),
  list: call<
    { readonly orgId: string; readonly limit: number; readonly cursor: string | null },
    { readonly lectureInvites: readonly LectureInviteJson[]; readonly more: boolean; readonly cursor?: string }
  >()({
    url: '/api/v1/org/lecture/invite/list',
    log: 'List lecture invitations',
    reasonEnum: reasonEnum('ListLectureInviteReason'),
    payload: ['lectureInvites'],
  }),
  answer: call<
    {
      readonly orgId: string;
      readonly eventId: string;
      readonly reply: ReturnType<typeof LectureInviteReply.toJson>;
      readonly isLocal: boolean;
      /**
       * False on the first attempt, true once the user has agreed to the question that came back
       * as `confirmationRequest`.
       */
      readonly isConfirmed: boolean;
    },
    {
      readonly lectureInvite: LectureInviteJson;
      readonly enrollment?: EnrollmentJson;
      /**
       * A successful reply can bring this in place of an enrollment. The answer then waits for the
       * user's consent, so `lectureInvite` may still lack a `reply`.
       */
      readonly confirmationRequest?: EnrollmentConfirmationRequest;
      readonly isInsufficientCredit?: boolean;
    }
  >()({
    url: '/api/v1/org/lecture/invite/update',
    log: 'Answer lecture invitation',
    reasonEnum: reasonEnum('UpdateLectureInviteReason'),
    payload: ['lectureInvite'],
  }),
};
