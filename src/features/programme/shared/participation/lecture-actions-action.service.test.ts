import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { LazyPhoneCallService } from '@features/calls/shared/lazy-phone-call.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { EnrollmentService } from '@repositories/enrollment/enrollment.service';
import { LectureInviteService } from '@repositories/lecture-invite/lecture-invite.service';
import { PhoneType } from '@repositories/phone/phone-type';
import { LectureActionsActionService } from './lecture-actions-action.service';

it.each([
  ['takes part online', true, true, 1],
  ['keeps the seat', true, false, 0],
  ['takes no seat if the call fails', false, true, 0],
])('who enters the call of a session %s', async (_, isEntered, isEnrolling, times) => {
  const [createEvent, enroll] = [vi.fn(async () => isEntered), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      { provide: LazyPhoneCallService, useValue: { createEvent } },
      { provide: EnrollmentService, useValue: { enroll } },
      { provide: LectureInviteService, useValue: {} },
      { provide: OrgAnonRegistrationService, useValue: {} },
    ],
  });
  const [orgEventId, phoneType] = [OrgEventId.make('expo', 'talk'), PhoneType.JITSI];
  TestBed.inject(LectureActionsActionService).handle({ type: 'PHONE_CALL', orgEventId, phoneType, isEnrolling });
  const chatId = ChatId.fromOrgEventId(orgEventId);
  await vi.waitFor(() => expect(createEvent).toHaveBeenCalledWith({ chatId, eventId: 'talk', phoneType }));
  await new Promise((resolve) => setTimeout(resolve));
  expect(enroll.mock.calls).toEqual(Array(times).fill([chatId, false]));
});
