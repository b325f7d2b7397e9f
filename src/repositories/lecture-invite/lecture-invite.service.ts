/*
 * Keeps the invitations as entities and sends the answers to them. `accept` and `decline` both go
 * through `answer`, which gives `EnrollmentService.change` a callback that posts the request. That
 * service follows the seat while the request runs, and calls back with `isConfirmed` set once the
 * user has agreed to a question. The reply is then split: the invitation goes into this store, the
 * rest goes back in the form that `change` takes.
 */
import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { map } from 'rxjs';
import { EnrollmentService, seatOf } from '../enrollment/enrollment.service';
import { lectureInviteApi, LectureInviteReply } from './lecture-invite.api';

/** The user's invitations to sessions. Answering one changes the user's seat, which `EnrollmentService` holds. */
@Injectable({ providedIn: 'root' })
export class LectureInviteService extends entityService({
  name: 'lectureInvite',
  id: OrgEventId,
  api: lectureInviteApi,
  empty: { eventId: '', mtime: 0 },
  model: ({ reply }, orgEventId) => ({ orgEventId, reply: LectureInviteReply.fromOptionalJson(reply) }),
  pageSize: 100,
  reloadOn: [
    MessageType.LECTURE_INVITE_CHANGE,
    ({ orgId, eventId }: { readonly orgId: string; readonly eventId: string }) => [OrgEventId.make(orgId, eventId)],
  ],
}) {
  private readonly http = inject(HttpApiCallService);
  private readonly enrollments = inject(EnrollmentService);

  accept(orgEventId: OrgEventId, isLocal: boolean) {
    return this.answer(orgEventId, true, isLocal);
  }

  decline(orgEventId: OrgEventId, isLocal: boolean) {
    return this.answer(orgEventId, false, isLocal);
  }

  private answer(orgEventId: OrgEventId, isAdd: boolean, isLocal: boolean) {
    return this.enrollments.change({ chatId: ChatId.fromOrgEventId(orgEventId), isAdd, isLocal }, (wish, isConfirmed) => {
      const { chatId } = wish;
      const { orgId, eventId } = chatId.orgEventId();
      const reply = wish.isAdd ? 'YES' : 'NO';
      return this.http.post(lectureInviteApi.answer, { orgId, eventId, reply, isLocal: wish.isLocal, isConfirmed }, seatOf(chatId)).pipe(
        map((answer) => {
          // A refused answer is passed on before anything is stored, so the invitation keeps its
          // former reply.
          if (!answer.success) return answer;
          const { lectureInvite, enrollment, confirmationRequest, isInsufficientCredit } = answer;
          // This also runs when the backend only asks a question: the invitation then comes
          // without a `reply`, which the model reads as undefined.
          this.put(orgId, [lectureInvite], answer);
          // Each list has one entry or none, since an answer concerns a single seat.
          return {
            success: true,
            enrollment: enrollment ? [enrollment] : [],
            insufficientCredit: isInsufficientCredit ? [`${chatId}`] : [],
            confirmationRequests: confirmationRequest ? [confirmationRequest] : [],
          };
        }),
      );
    });
  }
}

export type LectureInviteModel = ModelOf<LectureInviteService>;
