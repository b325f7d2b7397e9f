/*
 * Checks that pressing "Chat" in a list of people opens either the chat or a dialog, and neither
 * once the user has left the screen. The tests go through one helper, which builds the service on
 * stubs, presses, lets something happen while the person is being read, and then waits for the
 * end. Two mocks shared by the tests record what the user got to see.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { OrgProfileId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { ChatCallService } from '@features/chat/shared/actions/chat-call.service';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';
import { AttendeeCheckInService } from '@features/check-in/shared/attendee-check-in.service';
import { OnboardLibRouteService } from '@navigation/onboarding/onboard-lib-route.service';
import { PairFinderLibRouteService } from '@navigation/screens/pair-finder-lib-route.service';
import { ParticipantLibRouteService } from '@navigation/screens/participant-lib-route.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { FullProfileService } from '@repositories/full-profile/full-profile.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { of } from 'rxjs';
import { AWAITED_ACTION } from './contact/contact-buttons';
import { OrgProfileContactActionService } from './org-profile-contact-action.service';

/**
 * The service injects these when it is created, so they must be provided, but a press on "Chat"
 * calls nothing on them and empty objects will do.
 */
const others = [
  ...[ChatCallService, AttendeeCheckInService, OnboardLibRouteService, PairFinderLibRouteService, ParticipantLibRouteService],
  OrgAnonRegistrationService,
];

const [open, tell] = [vi.fn(), vi.fn()];

/** Presses "Chat" in a list of people. */
async function press(person: object, meanwhile: () => void = () => undefined): Promise<void> {
  // What a test passes comes last and wins over the defaults, as isNormal does for somebody who
  // could not be read.
  const profile = { isNormal: () => true, fullName: 'Ada', ...person };
  TestBed.configureTestingModule({
    providers: [
      ...others.map((it) => ({ provide: it, useValue: {} })),
      { provide: LoginService, useValue: { profileId: () => 'ownPrf', accountId: () => 'own' } },
      { provide: ChatWindowService, useValue: { open } },
      { provide: GenericDialogService, useValue: { open: tell } },
      { provide: FullProfileService, useValue: { fullProfileByProfileId: () => of(undefined, profile) } },
    ],
  });
  const [action, awaited] = [{ type: 'CHAT', orgProfileId: OrgProfileId.make('expo', 'adaPrf') } as const, TestBed.inject(AWAITED_ACTION)];
  const handled = TestBed.inject(OrgProfileContactActionService).handle(action);
  // The service marks the action before it first waits, so this holds without awaiting anything.
  expect(awaited()).toBe(action);
  // By now the service has noted the screen but has not gone on with the person, so a change of
  // page falls right into the gap.
  meanwhile();
  await handled;
  expect(awaited()).toBeUndefined();
}

beforeEach(() => vi.clearAllMocks());

it.each([
  ['anybody', { isReachableChat: true }, true],
  ['somebody who wants no chats with strangers', { isReachableChat: false }, false],
  ['somebody in the own contacts alone, who wants no chats with strangers', { isReachableChat: false, contactAccountId: 'ada' }, false],
  ['somebody who could not be read', { isNormal: () => false }, true],
])('a list of people, pressed for a chat with %s, opens it or says why not', async (_, person, isOpened) => {
  await press(person);
  // Exactly one of the two may happen: [1, 0] is an opened chat, [0, 1] a dialog.
  expect([open.mock.calls.length, tell.mock.calls.length]).toEqual(isOpened ? [1, 0] : [0, 1]);
});

it.each([true, false])(
  'leaves users alone who have gone elsewhere before it is known whether they can chat: %s',
  async (isReachableChat) => {
    await press({ isReachableChat }, () => TestBed.inject(Location).go('/elsewhere'));
    expect([open, tell].flatMap(({ mock }) => mock.calls)).toEqual([]);
  },
);
