/*
 * Checks where old addresses lead, who may open them and what is asked before something changes.
 * `setUp` replaces the route services by one recorder, gives the repositories fixed answers that
 * depend on the id, and stores a real token for the chosen session. Each test then takes a link
 * from `find` and tries its `open`, its `deed` or the `obstacle` in its way, and compares the
 * calls in `went`.
 */
import { TestBed } from '@angular/core/testing';
import { toBase64Url } from '@core/hyperlinks/hyperlink.api';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { encodeJwt } from '@core/session/jwt.testing';
import { ContactService } from '@repositories/contact/contact.service';
import { EventState } from '@repositories/event/event-readers';
import { EventService } from '@repositories/event/event.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { OrganizationService } from '@repositories/organization/organization.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { of } from 'rxjs';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { AgendaLibRouteService } from '../screens/agenda-lib-route.service';
import { CallLibRouteService } from '../screens/call-lib-route.service';
import { CreateEventLibRouteService } from '../screens/create-event-lib-route.service';
import { CreateGroupLibRouteService } from '../screens/create-group-lib-route.service';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { InboxLibRouteService } from '../screens/inbox-lib-route.service';
import { PairFinderLibRouteService } from '../screens/pair-finder-lib-route.service';
import { ParticipantLibRouteService } from '../screens/participant-lib-route.service';
import { ScreenService } from '../screens/screen.service';
import { SettingsLibRouteService } from '../screens/settings-lib-route.service';
import { OldLinkService } from './old-link.service';
import { OwnLinkService } from './own-link.service';

/**
 * They all share one recorder, so `went` shows which method was called but not on which service.
 * `OwnLinkService` is among them, so an answer or a block that is carried out appears as "open".
 */
const routes = [
  AgendaLibRouteService,
  CallLibRouteService,
  CreateEventLibRouteService,
  CreateGroupLibRouteService,
  HomeLibRouteService,
  InboxLibRouteService,
  InitialOrgMenuRouteService,
  LoginDependentHomeRouteService,
  OnboardLibRouteService,
  OwnLinkService,
  PairFinderLibRouteService,
  ParticipantLibRouteService,
  SettingsLibRouteService,
];
/**
 * The keys are part of the test titles. The account is Ada's in all the tokens, so only the scope
 * tells a full login from an unfinished one or from a guest.
 */
const sessions = {
  nobody: undefined,
  ada: { accountId: 'ada', profileId: 'ada', scope: ['LOGIN'] },
  'somebody who has only typed the address of Ada': { accountId: 'ada', profileId: 'ada', scope: ['PREAUTH'] },
  'Ada as a guest of one meeting': { accountId: 'ada', profileId: 'ada', eventId: '7', scope: ['EVENT'] },
};

/**
 * Meetings by id; any other id, such as "7", has just a name. Each differs in what may be edited:
 * "planned" has an admin but no poll, "vote" has both, and "invitation" has exactly two people and
 * a user who did not create it, as a counterproposal needs.
 */
const meetings: Readonly<Record<string, object>> = {
  planned: { iAmAdmin: true, eventState: EventState.SCHEDULED },
  vote: { iAmAdmin: true, eventState: EventState.VOTING },
  over: { eventState: EventState.PAST },
  cancelled: { eventState: EventState.CANCELED },
  invitation: { rsvp: new Map(Object.entries({ ada: MeetingReply.NONE, bea: MeetingReply.YES })), eventState: EventState.SCHEDULED_ONE },
};

/** The session of an exhibitor's edit link. */
const edit = { sub: 'edit', orgId: 'expo', accountId: 'guest', profileId: 'guest', scope: ['ORG_EDIT'] };

/**
 * Own profiles depend on the id of the event: "late" stays unknown, "joined" has finished its
 * first run, and the others do not exist, so that joining is offered only for those.
 */
function setUp(session: keyof typeof sessions = 'ada') {
  const went: unknown[] = [];
  const recorder = new Proxy(
    {},
    {
      // Any method name works and is written down with its arguments in one flat list, so two
      // calls follow each other without a border: "gotoDetail", "7", "gotoEditList", "walkers"
      // would be two. Missing and empty arguments are left out. Objects become text, which turns a
      // chat id into "PAIR-ada-bea" and a plain object into "[object Object]".
      get:
        (_, name) =>
        async (...args: unknown[]) =>
          void went.push(name, ...args.filter((it) => it !== undefined && it !== '').map((it) => (typeof it === 'object' ? `${it}` : it))),
    },
  );
  // Sends undefined before the model, as if it were still loading, so code that takes the first
  // value fails here. The id "unknown" gives a model that is not normal.
  const known = (id: string, fields: object) => of(undefined, { isNormal: () => id !== 'unknown', ...fields });
  TestBed.configureTestingModule({
    providers: [
      ...routes.map((provide) => ({ provide, useFactory: () => recorder })),
      {
        provide: ScreenService,
        useValue: {
          // Leaves out the screen and records "consent" instead, as the consent screen is the one
          // opened this way.
          open: async (_: unknown, ...args: unknown[]) => void went.push('consent', ...args),
          goTo: async (state: string) => void went.push(state),
        },
      },
      { provide: EventService, useValue: { eventModel: (id: string) => known(id, { name: 'Lunch', ...meetings[id] }) } },
      { provide: OrganizationService, useValue: { authorized: () => of({ success: true, organization: { name: 'Expo' } }) } },
      { provide: ContactService, useValue: { contactModel: (id: string) => known(id, { nameOrEmail: 'Bea' }) } },
      {
        provide: OrgProfileService,
        useValue: { ownProfileSoon: async (id: string) => (id === 'late' ? undefined : id === 'joined' && { isFirstRun: false }) },
      },
    ],
  });
  // The services are created after this, so they start from empty storage and not from what an
  // earlier test has left there.
  localStorage.clear();
  sessionStorage.clear();
  const claims = sessions[session];
  // For nobody no token is stored at all, rather than an empty one.
  if (claims) TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt(claims));
  return { links: TestBed.inject(OldLinkService), went };
}

// A second call in a row is a dialog over the first screen. Where the page of the meeting comes
// alone although the address is about editing, the user lacks what it takes: "invitation" has no
// admin rights, and "planned" has no running poll for its options. "late" leads into the event,
// since a profile that is not known yet must not send anybody to join.
it.each<[string, readonly unknown[]]>([
  ['/link/ada/HOME/', ['goHome']],
  ['/link/ada/login/', ['goHome']],
  ['/link/ada/VIDEO_TEST/', ['gotoVideoTest']],
  ['/link/ada/FREE_TRIAL/', ['gotoAccount']],
  ['/link/ada/CHAT/GROUP-walkers', ['gotoChat', 'GROUP-walkers']],
  ['/link/ada/PAIR_CHAT/bea', ['gotoChat', 'PAIR-ada-bea']],
  ['/link/ada/PAIR_CHAT/PAIR-ada-bea', ['gotoChat', 'PAIR-ada-bea']],
  ['/link/ada/PROFILE_CHAT/bea', ['gotoChat', 'PROFILE-ada-bea']],
  ['/link/ada/GROUP_CHAT/walkers', ['gotoChat', 'GROUP-walkers']],
  ['/link/ada/EVENT_CHAT/7', ['gotoChat', 'EVENT-7']],
  ['/link/ada/EVENT_CANCEL/7', ['gotoDetail', '7']],
  ['/link/ada/VIDEO_CALL/7', ['gotoDetail', '7']],
  ['/link/any/JOIN_ORG/expo', ['gotoStartJoinOrgAuth', 'expo', '[object Object]']],
  ['/link/any/JOIN_ORG/joined', ['goto', 'joined']],
  ['/link/any/JOIN_ORG/late', ['goto', 'late']],
  ['/link/any/JOIN_ORG/expo?conferenceCode=EXPO', ['gotoHyperlinkAction', '/join/EXPO']],
  [`/link/any/OAUTH2_REQUEST/${toBase64Url('{}')}`, ['consent', toBase64Url('{}')]],
  ['/link/any/WHITELABEL_LOGIN/quayside', ['ngx-signin.whitelabel/login/:agencyId']],
  ['/accept-event-two/7/accept', ['gotoDetail', '7']],
  ['/mobile-rsvp/7/accept/', ['gotoDetail', '7']],
  ['/modify-event-time/planned/', ['gotoDetail', 'planned', 'gotoMobileEdit', 'planned', 'PERIOD']],
  ['/modify-event-time/invitation/', ['gotoDetail', 'invitation']],
  ['/mobile-modify-ballot/vote/edit-period/0', ['gotoDetail', 'vote', 'gotoMobileEdit', 'vote', 'OPTIONS']],
  ['/modify-ballot/planned', ['gotoDetail', 'planned']],
  ['/mobile-accept-event-two/invitation/counter-days', ['gotoDetail', 'invitation', 'gotoMobileEdit', 'invitation', 'COUNTER']],
  ['/create-videocall', ['goHome', 'gotoCreateEventGeneric', 'EventType.VIDEOCALL']],
  ['/create-subevent/PAIR-ada-bea/time', ['gotoChat', 'PAIR-ada-bea', 'gotoCreateEventGeneric', 'PAIR-ada-bea', 'EventType.GENERIC']],
  ['/finder/org/expo/pid/bea/for/SPOT/time', ['gotoDetail', 'expo-bea', 'gotoPairFinderCreate', 'expo-bea', 'EventType.SPOT']],
  ['/mobile-add-event-member/7/new-contact', ['gotoDetail', '7']],
  ['/add-group-member/walkers', ['gotoProfile', 'GROUP-walkers', 'gotoEditList', 'walkers']],
  ['/account.html', ['gotoBugReport']],
])('%s leads to %j', async (address, target) => {
  const { links, went } = setUp();
  // `open` does not look at obstacles; whoever opens a link has to ask `obstacle` before.
  await links.find(address)!.open();
  expect(went).toEqual(target);
});

// All of these have the form of an e-mail link, so they throw instead of giving undefined. They
// fail for an unknown target, for naming no account where one is needed, or for a missing id.
it.each(['/link/ada/UNKNOWN/7', '/link/any/PAIR_CHAT/bea', '/link//HOME/', '/link/ada/EVENT_CHAT/'])('%s is invalid', (address) => {
  expect(() => setUp().links.find(address)).toThrow('Link invalid.');
});

// The last two begin with a known name but lack the ids it needs. Such paths count as unknown and
// do not throw, unlike the links of e-mails.
it.each(['/nowhere', '/accept-event', '/finder/org/expo'])('the app has never had the address %s', (address) => {
  expect(setUp().links.find(address)).toBeUndefined();
});

// The target decides whether the account in the link matters: a chat of Bea is closed to Ada, but
// an invitation to an event that names Bea is not. A guest passes for a meeting in a link to the
// same account, but not for the home page, which needs a full login.
it.each<[string, keyof typeof sessions, ReturnType<OldLinkService['obstacle']>]>([
  ['/link/ada/PAIR_CHAT/bea', 'ada', undefined],
  ['/link/bea/PAIR_CHAT/ada', 'ada', 'OTHER_ACCOUNT'],
  ['/link/ada/PAIR_CHAT/bea', 'nobody', 'LOGIN'],
  ['/link/ada/PAIR_CHAT/bea', 'somebody who has only typed the address of Ada', 'LOGIN'],
  ['/link/bea/JOIN_ORG/expo', 'ada', undefined],
  ['/link/any/JOIN_ORG/expo', 'nobody', 'LOGIN'],
  ['/link/any/WHITELABEL_LOGIN/quayside', 'nobody', undefined],
  ['/link/ada/EVENT_STATUS/7', 'Ada as a guest of one meeting', undefined],
  ['/link/bea/EVENT_STATUS/7', 'Ada as a guest of one meeting', 'LOGIN'],
  ['/link/ada/HOME/', 'Ada as a guest of one meeting', 'LOGIN'],
  ['/accept-event/7', 'nobody', 'LOGIN'],
])('%s, opened by %s, meets the obstacle %s', (address, session, obstacle) => {
  const { links } = setUp(session);
  expect(links.obstacle(links.find(address)!)).toBe(obstacle);
});

it('a link that is opened while an exhibitor is edited by another one does not replace the login that waits', () => {
  const { links } = setUp();
  // Comes on top of Ada's login from `setUp`. The link belongs to Bea, so "OTHER_ACCOUNT" is only
  // right as long as Ada's login still counts; "LOGIN" would start a new one in its place.
  TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt(edit));
  expect(links.obstacle(links.find('/link/bea/PAIR_CHAT/ada')!)).toBe('OTHER_ACCOUNT');
});

// No question means that nothing is left to do or that nobody can tell what: already joined, over,
// cancelled or unknown. `EVENT_LEAVE` has no deed at all and just shows the meeting.
it.each<[string, string | undefined]>([
  ['/link/any/JOIN_ORG/expo', 'Join Expo'],
  ['/link/any/JOIN_ORG/joined', undefined],
  ['/link/ada/EVENT_RSVP_YES/7', 'Accept the invitation to “Lunch”?'],
  ['/link/ada/EVENT_RSVP_NO/7', 'Decline the invitation to “Lunch”?'],
  ['/link/ada/EVENT_RSVP_YES/unknown', undefined],
  ['/link/ada/EVENT_RSVP_YES/over', undefined],
  ['/link/ada/EVENT_RSVP_NO/cancelled', undefined],
  ['/link/ada/BLOCK/bea', 'Block Bea? This person cannot write to you any more.'],
  ['/link/ada/BLOCK/unknown', undefined],
  ['/link/ada/EVENT_LEAVE/7', undefined],
])('%s changes nothing before it has asked: %s', async (address, question) => {
  const { links, went } = setUp();
  // Gives undefined both for a link without a deed and for a deed that finds nothing to ask.
  const deed = await links.find(address)!.deed?.();
  expect(deed?.question).toBe(question);
  // Stands between building the question and running it, as a change made while the question is
  // prepared would go unnoticed later.
  expect(went).toEqual([]);
  await deed?.run();
  // Joining goes through the onboarding, the other deeds through `OwnLinkService`. The last
  // recorded value is the object passed to either of them, which is only checked for being there.
  const start = address.includes('JOIN') ? ['gotoStartJoinOrgAuth', 'expo'] : ['open'];
  expect(went).toEqual(deed ? [...start, expect.anything()] : []);
});
