import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { VideoCallAccess } from '@features/agenda/shared/video-call-access';
import { LazyPhoneCallService } from '@features/calls/shared/lazy-phone-call.service';
import { ChatService } from '@repositories/chat/chat.service';
import { FullProfileService } from '@repositories/full-profile/full-profile.service';
import { PhoneService } from '@repositories/phone/phone.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { lastValueFrom, of } from 'rxjs';
import type { ChatCallStatus } from './chat-call-status';
import { ChatCallService } from './chat-call.service';

interface Situation {
  /** The other person lets others call. */
  readonly isReachable?: boolean;
  /** The exhibitor does. */
  readonly isOpen?: boolean;
  readonly runningCall?: string;
  readonly ownCall?: string;
  readonly isStarting?: boolean;
  readonly isLoggedOut?: boolean;
  readonly members?: readonly string[];
}

function statusOf(chat: string, { isReachable = true, isOpen, runningCall, ownCall, isStarting = false, ...more }: Situation) {
  const { isLoggedOut, members = ['anna', 'ben'] } = more;
  const profile = () => of({ isReachableVideo: isReachable });
  const ownId = () => (isLoggedOut ? undefined : 'anna');
  TestBed.configureTestingModule({
    providers: [
      { provide: LoginService, useValue: { accountId: ownId, profileId: ownId } },
      { provide: LazyPhoneCallService, useValue: { inProgress: of(isStarting) } },
      { provide: VideoCallAccess, useValue: { canEnter: (eventId: string) => of(eventId === 'running') } },
      { provide: ChatService, useValue: { chatModel: () => of({ phoneId: runningCall, members }) } },
      { provide: PhoneService, useValue: { current: of(ownCall && { phone: { phoneId: ownCall } }) } },
      { provide: FullProfileService, useValue: { fullProfileByAccountId: profile, fullProfileByProfileId: profile } },
      { provide: VendorService, useValue: { vendorModel: () => of({ quota: { isDirectCallEnabled: isOpen } }) } },
    ],
  });
  return lastValueFrom(TestBed.inject(ChatCallService).status(ChatId.parse(chat)));
}

it.each<[string, string, Situation, ChatCallStatus | undefined]>([
  ['of a contact', 'PAIR-anna-ben', {}, 'AVAILABLE'],
  ['of somebody who wants no calls', 'PROFILE-anna-ben', { isReachable: false }, undefined],
  ['of the own notes', 'PAIR-anna-anna', {}, undefined],
  ['of a group in which others talk', 'GROUP-team', { runningCall: 'a' }, 'RUNNING'],
  ['of a group, for who takes part', 'GROUP-team', { runningCall: 'a', ownCall: 'a' }, 'BUSY'],
  ['of a group, while a call is being started', 'GROUP-team', { isStarting: true }, 'BUSY'],
  ['of a group whose other members have left', 'GROUP-team', { members: ['anna'] }, undefined],
  ['of a group with somebody alone who wants no calls', 'GROUP-team', { isReachable: false }, undefined],
  ['of a group with more people', 'GROUP-team', { isReachable: false, members: ['anna', 'ben', 'sam'] }, 'AVAILABLE'],
  ['of a meeting that runs', 'EVENT-running', {}, 'AVAILABLE'],
  ['of a meeting that is over', 'EVENT-past', {}, undefined],
  ['of an exhibitor', 'VENDOR_USER-expo-quay-anna', { isOpen: true }, 'AVAILABLE'],
  ['of an exhibitor who takes no calls', 'VENDOR_USER-expo-quay-anna', { isOpen: false }, undefined],
  ['of an exhibitor with a visitor, for its staff', 'VENDOR_USER-expo-quay-ben', { isOpen: true }, 'AVAILABLE'],
  ['of an exhibitor with a visitor who wants no calls', 'VENDOR_USER-expo-quay-ben', { isOpen: true, isReachable: false }, undefined],
  ['of an exhibitor, for a visitor who wants no calls', 'VENDOR_USER-expo-quay-anna', { isOpen: true, isReachable: false }, 'AVAILABLE'],
  ['of a visitor without an account', 'GROUP-team', { isLoggedOut: true }, undefined],
  ['of a session, which has its own way in', 'LECTURE-expo-talk', { runningCall: 'a' }, undefined],
])('the call in the chat %s', async (_, chat, situation, status) => {
  expect(await statusOf(chat, situation)).toBe(status);
});
