import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { entityService, ModelOf } from '@core/store/entity-service';
import { map } from 'rxjs';
import { EnrollmentState } from '../enrollment/enrollment.api';
import { EnrollmentService } from '../enrollment/enrollment.service';
import { lectureInviteApi, LectureInviteReply } from './lecture-invite.api';

/** The user's invitations to sessions. To answer one changes the user's seat, which `EnrollmentService` shows. */
@Injectable({ providedIn: 'root' })
export class LectureInviteService extends entityService({
  name: 'lectureInvite',
  id: OrgEventId,
  api: lectureInviteApi,
  empty: { eventId: '', mtime: 0 },
  model: ({ reply }, orgEventId) => ({ orgEventId, reply: LectureInviteReply.fromOptionalJson(reply) }),
  reloadOn: [
    MessageType.LECTURE_INVITE_CHANGE,
    ({ orgId, eventId }: { readonly orgId: string; readonly eventId: string }) => [OrgEventId.make(orgId, eventId)],
  ],
}) {
  private readonly http = inject(HttpApiCallService);
  private readonly enrollments = inject(EnrollmentService);

  accept(orgEventId: OrgEventId, isLocal: boolean) {
    return this.answer(orgEventId, 'YES', isLocal);
  }

  decline(orgEventId: OrgEventId, isLocal: boolean) {
    return this.answer(orgEventId, 'NO', isLocal);
  }

  private answer(orgEventId: OrgEventId, reply: 'YES' | 'NO', isLocal: boolean) {
    const { orgId, eventId } = orgEventId;
    const chatId = ChatId.fromOrgEventId(orgEventId);
    const state = reply === 'YES' ? EnrollmentState.PENDING : EnrollmentState.REMOVING;
    return this.enrollments.change(chatId, { state, isLocal }, (isConfirmed) =>
      this.http.post(lectureInviteApi.answer, { orgId, eventId, reply, isLocal, isConfirmed }).pipe(
        map((answer) => {
          if (!answer.success) return answer;
          const { lectureInvite, enrollment, confirmationRequest, isInsufficientCredit } = answer;
          this.put(orgId, [lectureInvite], answer);
          return {
            success: true as const,
            enrollment: enrollment ? [enrollment] : [],
            insufficientCredit: isInsufficientCredit ? [`${chatId}`] : [],
            confirmationRequests: confirmationRequest ? [confirmationRequest] : [],
          };
        }),
      ),
    );
  }
}

export type LectureInviteModel = ModelOf<LectureInviteService>;
