import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { type CallableEvent, LazyPhoneCallService } from '@features/calls/shared/lazy-phone-call.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { EnrollmentResolution, EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { EnrollmentService } from '@repositories/enrollment/enrollment.service';
import { LectureInviteService } from '@repositories/lecture-invite/lecture-invite.service';
import { PhoneType } from '@repositories/phone/phone-type';
import { BehaviorSubject, of } from 'rxjs';
import { LectureActionsActionService } from './lecture-actions-action.service';

const [orgEventId, phoneType] = [OrgEventId.make('expo', 'talk'), PhoneType.JITSI];
const chatId = ChatId.fromOrgEventId(orgEventId);
const seated = { status: 'SUCCESS', model: EnrollmentResolution.ENROLLED };
const asked = { status: 'SUCCESS', model: undefined };

it.each([
  ['at once, if the user has a seat', false, seated, undefined, 'entered'],
  ['with the seat', true, seated, undefined, 'seat entered'],
  ['even if there is no seat', true, { status: 'ERROR' }, undefined, 'seat entered'],
  ['once the user agrees to leave another session', true, asked, EnrollmentState.PENDING, 'seat asks answered entered'],
  ['not at all, if the user stays in the other session', true, asked, EnrollmentState.NONE, 'seat asks answered'],
])('the call of a session begins %s', async (_, isEnrolling, change, answer, expected) => {
  const steps: string[] = [];
  const confirmationRequests = new BehaviorSubject(change === asked ? [{ chatId: `${chatId}` }] : []);
  const enrollmentMap = new BehaviorSubject(new Map<ChatId, object>());
  const enroll = () => (steps.push('seat'), of(change));
  const createEvent = async ({ mayEnter }: CallableEvent) => {
    if (!mayEnter || (await mayEnter(() => steps.push('asks')))) steps.push('entered');
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: LazyPhoneCallService, useValue: { createEvent } },
      { provide: EnrollmentService, useValue: { enroll, confirmationRequests, enrollmentMap } },
      { provide: LectureInviteService, useValue: {} },
      { provide: OrgAnonRegistrationService, useValue: {} },
    ],
  });
  TestBed.inject(LectureActionsActionService).handle({ type: 'PHONE_CALL', orgEventId, phoneType, isEnrolling });
  await vi.waitFor(() => expect(steps).not.toEqual([]));
  await new Promise((resolve) => setTimeout(resolve));
  if (answer) {
    steps.push('answered');
    enrollmentMap.next(new Map([[chatId, { state: answer }]]));
    confirmationRequests.next([]);
    await new Promise((resolve) => setTimeout(resolve));
  }
  expect(steps.join(' ')).toBe(expected);
});
