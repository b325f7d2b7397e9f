/*
 * Opens hyperlink actions through HyperlinkService and checks which screens, dialogs, messages and
 * requests follow. The helper `open` turns a `Situation` into a TestBed whose fakes write to one
 * flat list, sets the login token, awaits `openLink` and returns that list. The tables then
 * compare the list as a whole, so both the order and the arguments of the calls count. A refused
 * link surfaces as a rejected promise instead. `open` configures the TestBed itself, so a test
 * that calls it again has to reset the testing module in between.
 */
import { TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { hyperlinkApi } from '@core/hyperlinks/hyperlink-calls.api';
import { encodeHyperlink, type HyperlinkAction } from '@core/hyperlinks/hyperlink.api';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { authApi } from '@core/session/auth.api';
import { encodeJwt } from '@core/session/jwt.testing';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { OrgEditLinkService } from '@core/session/org-edit-link.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { AllDayPeriod } from '@core/time/period.api';
import { AccountService } from '@repositories/account/account.service';
import { AgencyService } from '@repositories/agency/agency.service';
import { blockApi } from '@repositories/block/block.api';
import { enrollmentApi } from '@repositories/enrollment/enrollment.api';
import { EventService } from '@repositories/event/event.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { EventType } from '@repositories/organization/event-type';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ticketAccessApi } from '@repositories/ticket/ticket-access.api';
import { VendorRole } from '@repositories/organization/vendor-role';
import { VendorService } from '@repositories/vendor/vendor.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { map, of } from 'rxjs';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { AvailableOrgMenuService } from '../menu/available-org-menu.service';
import { InitialOrgMenuRouteService } from '../menu/initial-org-menu-route.service';
import { AgencyAdminMenuLibRouteService } from '../screens/agency-admin-menu-lib-route.service';
import { ClosedDownLibRouteService } from '../screens/closed-down-lib-route.service';
import { FormHomeLibRouteService } from '../screens/form-home-lib-route.service';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { OrgAdminMenuLibRouteService } from '../screens/org-admin-menu-lib-route.service';
import { PairFinderMostAppropriateEventTypeService } from '../screens/most-appropriate-event-type';
import type { Screen } from '../screens/screen';
import { ScreenService } from '../screens/screen.service';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';
import { OrgNetworkMenuState } from '../states/network-menu-state';
import { HyperlinkService } from './hyperlink.service';
import { SPEAKER_RATING_DIALOG } from './speaker-rating-dialog';
import { VIDEO_ROOM_CALL, type VideoRoomCall } from './video-room-call';

interface Situation {
  readonly isLoggedIn?: boolean;
  /** Looks around in the event without an account. */
  readonly isVisiting?: boolean;
  /** Absent for somebody who is not in the event. */
  readonly profile?: { readonly isFirstRun: boolean };
  /** The user's tickets for the event. */
  readonly tickets?: readonly object[];
  /**
   * One text that makes several fakes fail: adding the address, replying to a meeting, and the
   * backend calls that `answer` does not treat by name. Unshortening and the ticket lookups still
   * succeed, so a link gets past its checks before the refusal strikes.
   */
  readonly refusal?: string;
  /**
   * Makes the backend return the token of another action, so that the comparison in
   * `checkSignature` fails. It has no effect on `start`, because that is the action the
   * substituted token encodes.
   */
  readonly isForged?: boolean;
  /** The address that got the link. */
  readonly to?: string;
  /**
   * Spread over the defaults of the event's model. `iAmAdmin` also decides whether the permissions
   * fake gives `MEMBERSHIP_REQUIRED` as its reason.
   */
  readonly event?: { readonly isDisabled?: boolean; readonly iAmAdmin?: boolean; readonly isSpecialExists?: () => boolean };
}

const email = 'ada@sample.test';
/** The backend need not count each further address as the user's own. */
const account = { email, alias: ['ada@home.test'] };
/**
 * Compared with the serialized request as text, so the order of the keys matters. A request for
 * the same address with `accountId: null` does not match and gets `isOwnEmail: false`.
 */
const ownEmail = JSON.stringify({ email: 'ada@work.test', accountId: 'ada' });
const start: HyperlinkAction = { actionType: 'ORG', orgId: 'expo', actionTarget: 'START' };
/**
 * Needs a full login, unlike `start`, which visitors may open too. It also names no event that the
 * user must already be in, so it skips the ticket check that comes before `start`.
 */
const onboard: HyperlinkAction = { ...start, actionTarget: 'ONBOARD' };
/**
 * The `as const` keeps `actionType` a literal type, so that variants made by spreading still fit
 * `HyperlinkAction`.
 */
const company = { actionType: 'VENDOR', orgId: 'expo', vendorId: 'tools', actionTarget: 'EDIT' } as const;
const invite = { actionType: 'ORG_INVITE', orgId: 'expo', interactive: false } as const;
/**
 * `accountId` matches the one in the login token. The variant with `bea` is refused for that
 * difference alone.
 */
const alias: HyperlinkAction = { actionType: 'EMAIL_ALIAS', accountId: 'ada', email: 'ada@work.test', isPrimary: false };
/**
 * Hides the global `console` in this module, so `console.log` is not available here.
 */
const console: HyperlinkAction = { ...start, actionTarget: 'ADMIN' };
/**
 * The agency fake lists `ada` as an admin of `fairs` only, so this one stands for an agency that
 * the user does not administer.
 */
const agency: HyperlinkAction = { actionType: 'AGENCY', agencyId: 'others', actionTarget: 'ORGANIZATIONS' };
/**
 * The event is named only inside the chat id: `eventOfChat` parses `ORGA-expo` and gets `expo`.
 * That is why a chat can lead to the ticket and membership steps.
 */
const eventChat: HyperlinkAction = { actionType: 'CHAT', chatId: 'ORGA-expo', actionTarget: 'VIEW' };
/**
 * With `isFirstRun: true` instead, an invitation leads to `gotoStartJoinOrgAuth` although the
 * profile exists.
 */
const member = { isFirstRun: false };
const me: Situation = { isLoggedIn: true };
const visit: Situation = { isVisiting: true };

/** Opens the link, and returns which methods of the faked services were called, with their arguments. */
async function open(action: HyperlinkAction, { isLoggedIn, isVisiting, profile, event, tickets = [], refusal, isForged, to }: Situation) {
  // Shared by the fakes and kept flat: a call adds its name or URL and then its arguments as
  // separate entries. `goto('expo')` becomes `'goto', 'expo'`.
  const calls: unknown[] = [];
  const recorder = (): object =>
    new Proxy(
      {},
      {
        // Any property that was not set reads as an async method that records its own name. Values
        // that the service assigns, such as `refused`, land on the target and are looked up first,
        // so they can be read back. `ngOnDestroy` must stay undefined, or Angular would take it
        // for a destroy hook and call it when the module is torn down.
        get: (set, name) =>
          name === 'ngOnDestroy' ? undefined : (Reflect.get(set, name) ?? (async (...args: unknown[]) => void calls.push(name, ...args))),
      },
    );
  const aliasAdded = refusal ? { status: 'ERROR', reason: refusal } : { status: 'SUCCESS', model: {} };
  // Each of these tokens gets its own recorder, but they write to the same list. A service that
  // navigates through a further route service needs it added here, or the real one runs.
  const screens = [
    AgencyAdminMenuLibRouteService,
    ClosedDownLibRouteService,
    FormHomeLibRouteService,
    InitialOrgMenuRouteService,
    LoginActionRedirectService,
    LoginActionService,
    LoginSigninLibRouteService,
    OnboardLibRouteService,
    OrgAdminMenuLibRouteService,
    OrgEditLinkService,
    SPEAKER_RATING_DIALOG,
  ];
  const meta = { isFromCache: false };
  // `event` comes last so that a situation can replace a default, for example `isSpecialExists`
  // for an event that is gone.
  const model = { isNormal: () => true, isSpecialExists: () => false, isSpecialNetwork: () => false, meta, ...event };
  // Tests that compare whole tokens must encode the action with the same second argument, or the
  // strings differ.
  const token = encodeHyperlink(action, 'x'.repeat(43));
  const hyperlink = { token, action, to };
  // Only the requests of these calls are recorded. The lookups on the way stay out of the list, so
  // the expectations need not name them.
  const deeds: readonly object[] = [blockApi.update, enrollmentApi.enroll];
  // Calls are told apart by identity with the api constants. The order matters: the named lookups
  // return before `refusal` is considered.
  const answer = (call: object, request: object) => {
    // `checkSignature` compares this token with the opened one. Equal tokens count as genuine, so
    // a normal case must return the very same string.
    if (call === hyperlinkApi.unshorten) return { success: true, hyperlink: isForged ? encodeHyperlink(start, 'x'.repeat(43)) : token };
    if (call === ticketAccessApi.findOwn) return { success: true, resultType: 'TICKET_LIST', tickets };
    // Undefined when the situation has no tickets, although the reply still reports success.
    if (call === ticketAccessApi.readHyperlink) return { success: true, orgId: 'expo', ticket: tickets[0] };
    if (call === authApi.info) return { success: true, isRegistered: true, isOwnEmail: JSON.stringify(request) === ownEmail };
    // Recorded before the outcome is chosen, so a refused request appears in the list too.
    if (deeds.includes(call)) calls.push(request);
    return refusal ? { success: false, message: refusal } : { success: true, enrollment: [], accounts: [], profiles: [] };
  };
  // Arguments are turned into strings, which lets ids be compared with plain text: an `OrgEventId`
  // for `visit` shows up as text rather than as an object. Inside this function the name hides the
  // outer `open`.
  const open = async ({ url }: Screen, ...args: unknown[]) => void calls.push(url, ...args.map(String));
  const rsvp = (...args: unknown[]) => {
    calls.push(...args);
    return of(refusal ? { status: 'ERROR', message: refusal } : { status: 'SUCCESS' });
  };
  // A meeting that the user may see. `isSpecialPermission` returns false, so `isHidden` does not
  // ask for the owner when the link for editing it was sent to somebody else.
  const booth = {
    isNormal: () => true,
    isSpecialPermission: () => false,
    eventType: EventType.BOOTH,
    orgEventId: OrgEventId.make('expo', 'visit'),
    orgVendorId: OrgVendorId.make('expo', 'tools'),
  };
  // It has no `isSpecialPermission`. `isReady` gets by without it, because for targets other than
  // `EDIT_BOOTH` `isPersonal` is already true and `isHidden` is not asked. A case with
  // `EDIT_BOOTH` and `to` needs `visit` or an unknown id instead. Months count from zero, so
  // `2026, 5, 18` is the `Thu, 18 Jun` of the expected message.
  const lunch = {
    isNormal: () => true,
    eventType: EventType.GENERIC,
    chatId: ChatId.parse('MEET-expo-lunch'),
    name: 'Lunch',
    period: AllDayPeriod.fromStartDate(new Date(2026, 5, 18), 1),
    placeAndAddress: 'Café Rosa',
  };
  // Both ids are made strings for the comparison: a room of `bea` records the chat id, then
  // `expo-bea`, then `den`.
  const enterRoom: VideoRoomCall = async (chatId, { orgProfileId, videoRoomId }) =>
    void calls.push(`${chatId}`, `${orgProfileId}`, videoRoomId);
  const meetings: Record<string, object> = { visit: booth, lunch };
  // Emits undefined before the model, so code that takes the first value without waiting for a
  // real one fails here. Ids not in `meetings`, such as `secret`, yield a meeting that the user
  // has no permission to see.
  const eventModel = (id: string) => of(undefined, meetings[id] ?? { isNormal: () => false, isSpecialPermission: () => true });
  // The only menu entry on offer. Hence `POSTS` opens `/news`, whereas `MAP` is refused as not
  // available in this event.
  const tab = { networkMenu: new OrgNetworkMenuState('expo', OrgMenuState.POST) };
  TestBed.configureTestingModule({
    providers: [
      ...screens.map((provide) => ({ provide, useFactory: recorder })),
      provideStoreWith(answer),
      { provide: HomeLibRouteService, useValue: { gotoHyperlinkAction: vi.fn() } },
      { provide: DeviceDetectService, useValue: { isPhone: true } },
      { provide: ScreenService, useValue: { open } },
      { provide: VIDEO_ROOM_CALL, useValue: enterRoom },
      {
        provide: ToastService,
        useValue: { notification: (...texts: string[]) => calls.push(...texts), simple: (text: string) => calls.push(text) },
      },
      { provide: PairFinderMostAppropriateEventTypeService, useValue: { for: async () => EventType.SPOT } },
      { provide: AvailableOrgMenuService, useValue: { enabledOrgMenuFor: () => of({ array: [tab], isLoading: false }) } },
      {
        provide: AccountService,
        useValue: { addEmailAlias: () => of({ status: 'LOADING' }, aliasAdded), accountSoon: async () => account },
      },
      { provide: EventService, useValue: { rsvp, eventModel } },
      { provide: VendorService, useValue: { vendorProjection: () => of(undefined, { primaryRole: VendorRole.SPONSOR }) } },
      {
        provide: OrgAccessPermissionsService,
        useValue: { permissions: () => map(() => ({ reason: event?.iAmAdmin ? undefined : 'MEMBERSHIP_REQUIRED' })) },
      },
      { provide: OrgTextService, useValue: { orgTextModel: () => of({}) } },
      { provide: OrganizationService, useValue: { organizationModel: () => of(undefined, model) } },
      {
        provide: OrgProfileService,
        useValue: {
          // After the initial undefined comes `false`, not undefined, for somebody without a
          // profile, so that "not in the event" differs from a value that has not arrived.
          ownProfileModelIf: () => of(undefined, profile ? { ...profile, meta } : false),
          ownProfileSoon: async () => profile || false,
        },
      },
      {
        provide: AgencyService,
        useValue: {
          // `admins` depends on the id alone; `iAmAdmin` in a situation does not make `ada` an
          // admin of another agency.
          agencySource: (id: string) => of(undefined, { ...model, admins: id === 'fairs' ? ['ada'] : [] }),
          readAnew: () => of(true),
        },
      },
    ],
  });
  // The popup's text goes into the same list as the toasts, so a test can look for a message
  // without knowing which of the two showed it.
  vi.spyOn(TestBed.inject(ErrorNotificationService), 'showErrorPopup').mockImplementation(async (text) => void calls.push(text));
  // Resetting the TestBed does not empty the browser's storage. Without these two lines, what one
  // case left there could reach the next.
  localStorage.clear();
  sessionStorage.clear();
  const claims = { accountId: 'ada', profileId: 'ada', email, scope: ['LOGIN', 'LOGIN_LINK'] };
  // The login must be in place before `openLink`, which reads it at once to choose a path. A
  // visitor's token carries only the scope `ORG_ANON`, which is enough for `start` but not for the
  // console.
  if (isVisiting) TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ sub: 'anon', orgId: 'expo', scope: ['ORG_ANON'] }));
  if (isLoggedIn) TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt(claims));
  // A rejection passes straight through, so the recorded calls are lost to the caller; cases that
  // expect an error can check only its message.
  await TestBed.inject(HyperlinkService).openLink(hyperlink);
  // Replaces the link object and its bare token with a short marker. A token nested in an object
  // argument stays as it is, and the test must build it in full.
  return calls.map((it) => (it === hyperlink || it === hyperlink.token ? 'LINK' : it));
}

describe('HyperlinkService', () => {
  // The order of the checks in `isReady` explains many rows. `start` with `tickets: [{}]` and no
  // profile passes the login check, needs a place in `expo`, finds one ticket and gives
  // `gotoStartOrganization`, `expo`, `LINK`. With a profile the same ticket is not asked about,
  // and the event opens. The console needs no place in the event, so a ticket changes nothing
  // there.
  it.each<[string, HyperlinkAction, Situation, readonly unknown[]]>([
    ['a login link', { actionType: 'LOGIN', email }, {}, ['magicLink', 'LINK']],
    ['a login link that I open again', { actionType: 'LOGIN', email: 'Ada@sample.test' }, me, ['magicLink', 'LINK']],
    ['a new password', { actionType: 'PASSWORD_RESET', email }, {}, ['gotoPasswordReset', 'LINK']],
    ['the proof of an address', { actionType: 'EMAIL_VALIDATION', email }, {}, ['gotoEmailValidation', 'LINK']],
    ['the tickets of an address', { actionType: 'TICKET_SEARCH', email }, {}, ['gotoSearchTicketResults', email, 'LINK']],
    ['a further address', alias, me, ['redirectAfterLogin', undefined]],
    ['a further address for the second time', alias, { ...me, refusal: 'AddEmailAliasReason.EMAIL_IN_USE' }, ['/settings/account']],
    ['a further address before the login', alias, {}, ['gotoLoginEmail', undefined, 'LINK']],
    ['an event of mine', start, { ...me, profile: member }, ['goto', 'expo']],
    ['an event that I only organise', start, { ...me, event: { iAmAdmin: true } }, ['goto', 'expo']],
    ['an event that I have a ticket for', start, { ...me, tickets: [{}] }, ['gotoStartOrganization', 'expo', 'LINK']],
    ['an event that I have entered with my ticket', start, { ...me, profile: member, tickets: [{}] }, ['goto', 'expo']],
    [
      'the console of an event that I organise',
      console,
      { ...me, tickets: [{}], event: { iAmAdmin: true } },
      ['gotoAdmin', 'expo', 'GENERAL'],
    ],
    ['the console of an event that I no longer organise, which says so', console, { ...me, to: email }, ['gotoAdmin', 'expo', 'GENERAL']],
    [
      'the console of an event that is gone, which says so',
      console,
      { ...me, to: 'ada@work.test', event: { isSpecialExists: () => true } },
      ['gotoAdmin', 'expo', 'GENERAL'],
    ],
    [
      'an agency that I no longer administer, which says so',
      agency,
      { ...me, to: 'ada@work.test' },
      ['gotoAdmin', 'others', undefined, 'AgencyMenuItem.AGENCY_EVENTS_OVERVIEW'],
    ],
    ['the console before the login', console, visit, ['gotoLoginEmail', undefined, 'LINK']],
    ['the page of my company before the login', company, visit, ['gotoLoginEmail', undefined, 'LINK']],
    ['an event during a visit', start, visit, ['goto', 'expo']],
    ['the chat of an event that I have a ticket for', eventChat, { ...me, tickets: [{}] }, ['gotoStartOrganization', 'expo', 'LINK']],
    ['an event before the login', start, {}, ['gotoLoginEmail', undefined, 'LINK']],
    ['the way into an event', onboard, { ...me, tickets: [{}] }, ['gotoStartOrganization', 'expo']],
    ['an edit link', { actionType: 'ORG_EDIT', orgId: 'expo', accountId: 'bea' }, {}, ['use', 'LINK', 'bea']],
    ['the page of my company', company, { ...me, profile: member }, ['/vendor/sponsor/:vendorId', 'expo', 'tools']],
    ['the page of my company in an event without me', company, { ...me, tickets: [{}] }, ['formInitialRoute', 'expo', 'ada']],
    ['an invitation before the login', invite, {}, ['gotoTicketStartNow', 'expo', 'LINK']],
    ['an invitation to a participant', invite, { ...me, profile: member }, ['goto', 'expo']],
    [
      'an invitation to a participant who has used its ticket',
      invite,
      { ...me, profile: member, tickets: [{ isUsed: true }] },
      ['goto', 'expo'],
    ],
    [
      'a further ticket of a participant',
      invite,
      { ...me, profile: member, tickets: [{ isUsed: false }] },
      ['gotoClaimAdditionalTicket', 'LINK'],
    ],
    [
      'a ticket that somebody else has passed on',
      { ...invite, ownerEmail: 'bea@sample.test' },
      { ...me, tickets: [{ isUsed: false }] },
      ['gotoTicketStartNow', 'expo', 'LINK'],
    ],
    ['an invitation that asks first', { ...invite, interactive: true }, me, ['gotoTicketStartNow', 'expo', 'LINK']],
    ['an invitation to a closed event', invite, { event: { isDisabled: true } }, ['gotoOrgDisabled', 'expo']],
    [
      'an invitation to a closed event of mine',
      invite,
      { ...me, profile: member, event: { isDisabled: true, iAmAdmin: true } },
      ['goto', 'expo'],
    ],
  ])('opens %s', async (_, action, situation, expected) => {
    expect(await open(action, situation)).toEqual(expected);
  });
  it('shows a further address in the settings once it is added', async () => {
    await open(alias, me);
    // The redirect is recorded with `undefined` as its argument, so the destination can be seen
    // only in the stored place.
    expect(TestBed.inject(WantedPlaceService).place).toBe('/settings/account');
  });

  const lecture = { actionType: 'LECTURE', orgId: 'expo', eventId: 'talk' } as const;
  const meeting = { actionType: 'EVENT', eventId: 'lunch' } as const;
  const person = { actionType: 'ORG_PROFILE', orgId: 'expo', profileId: 'bea' } as const;
  const page = { actionType: 'PAGE', orgId: 'expo', pageMenuId: 'info', actionTarget: 'VIEW' } as const;
  const product = { actionType: 'PRODUCT', orgId: 'expo', catalogId: 'tools', actionTarget: 'VIEW' } as const;
  // Route and arguments of the lecture's screen, spread into the rows where something else follows
  // once the session is open.
  const session = ['/program/lecture/:eventId', 'expo', 'talk'];
  // The lecture's chat id, which is also what the enrollment request uses to name the seat.
  const seat = 'LECTURE-expo-talk';

  // Each row runs twice, first as an admin with a profile and then without a login. A video room
  // on the user's own profile has a chat id of another kind: `PAIR-ada-ada` instead of
  // `PROFILE-ada-bea`.
  it.each<[HyperlinkAction, readonly unknown[]]>([
    [{ ...start, actionTarget: 'POSTS' }, ['/news', 'expo']],
    [{ ...lecture, actionTarget: 'INFO' }, session],
    [{ ...lecture, actionTarget: 'ENROLL' }, [...session, { add: { chatIdArray: [seat], isLocal: true }, confirmed: false }]],
    [{ ...lecture, actionTarget: 'UNENROLL' }, [...session, { remove: [seat], confirmed: false }]],
    [{ ...lecture, actionTarget: 'RATE_SPEAKERS' }, [...session, 'open', OrgEventId.make('expo', 'talk')]],
    [{ ...meeting, actionTarget: 'STATUS' }, ['/agenda/event/:eventId', 'lunch']],
    [
      { ...meeting, actionTarget: 'RSVP_MAYBE' },
      ['lunch', 'Reply.MAYBE', '/inbox/chat/:chatId', 'MEET-expo-lunch', 'Lunch', 'Maybe · Thu, 18 Jun · Café Rosa'],
    ],
    [
      { ...meeting, eventId: 'visit', actionTarget: 'EDIT_BOOTH' },
      ['/vendor/sponsor/:vendorId', 'expo', 'tools', '/booth-meetings/edit/:eventId', 'expo', 'visit'],
    ],
    [{ ...person, actionTarget: 'CHAT' }, ['/inbox/chat/:chatId', 'PROFILE-ada-bea']],
    [
      { ...person, actionTarget: 'SPOT' },
      [
        '/participants/participant/:profileId',
        'expo',
        'bea',
        '/pair-finder/participant/:profileId/:eventType?vendorId',
        'expo',
        'bea',
        'SPOT',
        '',
      ],
    ],
    ...[
      ['bea', 'PROFILE-ada-bea'],
      ['ada', 'PAIR-ada-ada'],
    ].map(([profileId, chatId]): [HyperlinkAction, readonly unknown[]] => [
      { actionType: 'VIDEO_ROOM', orgId: 'expo', profileId: profileId!, videoRoomId: 'den' },
      ['/inbox/profile/:chatId', chatId, chatId, `expo-${profileId}`, 'den'],
    ]),
    [{ actionType: 'CHAT', chatId: 'GROUP-team', actionTarget: 'PROFILE' }, ['/inbox/profile/:chatId', 'GROUP-team']],
    [{ actionType: 'CHAT', chatId: 'LECTURE-expo-talk', actionTarget: 'PROFILE' }, session],
    [{ actionType: 'CHAT', chatId: 'MEET-expo-lunch', actionTarget: 'PROFILE' }, ['/agenda/event/:eventId', 'lunch']],
    [{ actionType: 'CHAT', chatId: 'ORGA-expo', actionTarget: 'PROFILE' }, ['/inbox/chat/:chatId', 'ORGA-expo']],
    [page, ['/info/:pageMenuId', 'expo', 'info']],
    [{ ...page, pageId: 'way' }, ['/info/:pageMenuId/:pageId', 'expo', 'info', 'way']],
    [{ actionType: 'POST', orgId: 'expo', postId: 'hello', actionTarget: 'VIEW' }, ['/news/post/:postId', 'expo', 'hello']],
    [
      { actionType: 'AGENCY', agencyId: 'fairs', actionTarget: 'ORGANIZATIONS' },
      ['gotoAdmin', 'fairs', undefined, 'AgencyMenuItem.AGENCY_EVENTS_OVERVIEW'],
    ],
    [product, ['/products/:catalogId', 'expo', 'tools']],
    [{ ...product, productId: 'saw' }, ['/products/:catalogId/:productId', 'expo', 'tools', 'saw']],
    [{ actionType: 'ORG_ADMIN', orgId: 'expo', actionTarget: 'ORG_NAME' }, ['gotoAdmin', 'expo', 'ORG_SETTINGS']],
    [{ actionType: 'ORG_ADMIN', orgId: 'expo', actionTarget: 'NETWORK_LOGO' }, ['gotoAdmin', 'expo', 'ASSETS']],
  ])('opens %o, after the login', async (action, expected) => {
    // The profile keeps the links from ending at the ticket or membership step, and `iAmAdmin`
    // lets the console rows through.
    expect(await open(action, { ...me, profile: member, event: { iAmAdmin: true } })).toEqual(expected);
    TestBed.resetTestingModule();
    // The exact list also proves that nothing was changed before the login: an enrollment or a
    // reply would have left its entries here.
    expect(await open(action, {})).toEqual(['gotoLoginEmail', undefined, 'LINK']);
  });

  it('shows the session also when there is no seat', async () => {
    // The signature check still passes, since unshortening ignores `refusal`; only the enrollment
    // itself fails. `toContain` is used because the message is not the only entry in the list.
    expect(await open({ ...lecture, actionTarget: 'ENROLL' }, { ...me, profile: member, refusal: 'It is over.' })).toContain('It is over.');
  });

  // One action carries `orgId` itself and the other has it only in its chat id, so both ways of
  // finding the event are covered.
  it.each<HyperlinkAction>([{ ...lecture, actionTarget: 'ENROLL' }, eventChat])(
    'shows somebody who is not in the event how to join it, and then opens %o',
    async (action) => {
      // Without a profile and with an empty ticket list, the membership check decides. The link is
      // neither run nor rejected; it is kept in `refused`.
      expect(await open(action, me)).toEqual(['gotoOrgMembershipRequired', 'expo']);
      const refused = TestBed.inject(InitialOrgMenuRouteService).refused!;
      // Calls the stored callback by hand, as nothing in this test joins the event.
      await refused.open();
      expect(refused.orgId).toBe('expo');
      // This service is faked with `vi.fn()` rather than a recorder, so the call has to be checked
      // here and does not appear in the list.
      expect(TestBed.inject(HomeLibRouteService).gotoHyperlinkAction).toHaveBeenCalledWith(encodeHyperlink(action, 'x'.repeat(43)));
    },
  );

  // The text need only be part of the error's message. The casts let targets through that the
  // types forbid, because a link may carry any text and `isReady` must compare it with
  // `linkTargets` at run time. The forged enrollment needs a profile: the signature is checked
  // last, and without a place in the event the link would end at the membership screen. `secret`
  // gives two messages: for an address of the user the meeting does not exist, for that of `bea`
  // the owner check fails first.
  it.each<[string, HyperlinkAction, Situation]>([
    ['This version of the app', { ...lecture, actionTarget: 'DANCE' as 'INFO' }, {}],
    ['This version of the app', { actionType: 'BLOCK', blockId: 'bea', actionTarget: 'INFO' } as HyperlinkAction, {}],
    ['for another account, and you are logged in as ada@sample.test', { ...alias, accountId: 'bea' }, {}],
    ['for another account', { actionType: 'LOGIN', email: 'bea@sample.test' }, {}],
    ['for another account', { actionType: 'EMAIL_VALIDATION', email: 'bea@sample.test' }, {}],
    ['is not available in this event', { ...start, actionTarget: 'MAP' }, { profile: member }],
    ['Link invalid.', { ...lecture, actionTarget: 'ENROLL' }, { profile: member, isForged: true }],
    ['Link invalid.', { ...meeting, actionTarget: 'RSVP_NO' }, { isForged: true }],
    ['Link invalid.', { actionType: 'BLOCK', blockId: 'bea' }, { isForged: true }],
    ['It is full.', { ...meeting, actionTarget: 'RSVP_YES' }, { refusal: 'It is full.' }],
    ['This meeting does not exist', { ...meeting, actionTarget: 'EDIT_BOOTH' }, {}],
    ['This meeting does not exist', { ...meeting, eventId: 'secret', actionTarget: 'RSVP_YES' }, { to: 'ada@work.test' }],
    [
      'is for bea@sample.test, and you are logged in as ada',
      { ...meeting, eventId: 'secret', actionTarget: 'EDIT_BOOTH' },
      { to: 'bea@sample.test' },
    ],
    ...[
      console,
      agency,
      { ...meeting, actionTarget: 'RSVP_YES' } as const,
      { ...meeting, actionTarget: 'INVITATION' } as const,
      { ...lecture, actionTarget: 'ENROLL' } as const,
      { actionType: 'BLOCK', blockId: 'cid' } as const,
      { actionType: 'SETTINGS', actionTarget: 'SETTINGS_NOTIFICATION' } as const,
      eventChat,
    ].map((action): [string, HyperlinkAction, Situation] => [
      'This link is for bea@sample.test, and you are logged in as ada',
      action,
      { profile: member, to: 'bea@sample.test' },
    ]),
  ])('says "%s" for %o', async (text, action, situation) => {
    // The cases start from a logged-in user, so that no row ends at the login screen instead of
    // the error.
    await expect(open(action, { ...me, ...situation })).rejects.toThrow(text);
  });

  it('opens what can be passed on also for others, and says whose session they see', async () => {
    const passedOn = { ...me, profile: member, to: 'bea@sample.test' };
    const notice = 'This link was sent to bea@sample.test, and you are logged in as ada@sample.test.';
    // The notice comes last because `openInEvent` awaits the screen before it shows the toast.
    expect(await open({ ...lecture, actionTarget: 'INFO' }, passedOn)).toEqual([...session, notice]);
    TestBed.resetTestingModule();
    // Editing a booth meeting is not personal and `visit` is not hidden, so the owner is not
    // checked although the address belongs to somebody else.
    expect(await open({ ...meeting, eventId: 'visit', actionTarget: 'EDIT_BOOTH' }, passedOn)).toContain('visit');
    TestBed.resetTestingModule();
    // This address is missing from `account`, and only the backend's answer marks it as the user's
    // own. No notice may follow.
    expect(await open({ ...lecture, actionTarget: 'INFO' }, { ...passedOn, to: 'ada@work.test' })).toEqual(session);
  });

  it.each([undefined, email, 'ada@work.test', 'Ada@home.test'])('joins with an invitation for %s', async (ownerEmail) => {
    const action = { ...invite, ownerEmail };
    // Built with the full token, since the marker `LINK` replaces only tokens that are entries of
    // the list themselves.
    const auth = { orgId: 'expo', hyperlink: encodeHyperlink(action, 'x'.repeat(43)) };
    expect(await open(action, me)).toEqual(['gotoStartJoinOrgAuth', 'expo', auth]);
  });

  it('asks the questions of the event also those whom the organisers have added', async () => {
    expect(await open(invite, { ...me, profile: { isFirstRun: true } })).toContain('gotoStartJoinOrgAuth');
  });

  it('says why an invitation does not work', async () => {
    // Having no ticket and having a used one must end alike. An unused ticket makes the
    // difference: the same invitation then opens `gotoTicketStartNow`.
    for (const tickets of [[], [{ isUsed: true }]]) {
      await expect(open({ ...invite, ownerEmail: 'bea@sample.test' }, { ...me, tickets })).rejects.toThrow(
        'for bea@sample.test, and you are logged in as ada',
      );
      // Needed after each round, the last one included, because the check below the loop
      // configures the TestBed again.
      TestBed.resetTestingModule();
    }
    // Runs without a login, so the message about the event must come before any step that asks for
    // one.
    await expect(open(invite, { event: { isSpecialExists: () => true } })).rejects.toThrow('This event does not exist.');
  });
});
