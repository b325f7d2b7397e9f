/*
 * Checks which URL the route services open on desktops and on phones. `addressOf` sets up a fresh
 * router with the declared screens, calls a service and records the URL of the state it goes to,
 * without navigating. Most tests are tables of calls and expected URLs, run once for each kind of
 * device. The others cover what depends on the event's settings, on the history, or on a panel or
 * dialog that opens in place of a screen.
 */
import { ChangeDetectionStrategy, Component, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { FeatureService } from '@core/features/feature.service';
import { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import {
  OrgCatalogId,
  OrgEventId,
  OrgFormatId,
  OrgMapFeatureId,
  OrgMapLayerId,
  OrgPageId,
  OrgPostId,
  OrgProductId,
  OrgProfileId,
  OrgVendorId,
} from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { EventType } from '@repositories/organization/event-type';
import { VendorRole } from '@repositories/organization/vendor-role';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { UIRouter } from '@uirouter/angular';
import { visitTo } from '../states/visit-to.testing';
import { layoutStates } from '../layouts/layout.states';
import { UpperScreenService } from '../history/upper-screen.service';
import { NetworkSwitcherService } from '../network-switcher/network-switcher.service';
import { provideRouter } from '../router/provide-router';
import { AgendaLibRouteService, agendaScreens } from './agenda-lib-route.service';
import { ContentReportLibRouteService, contentReportScreens } from './content-report-lib-route.service';
import { CreateEventLibRouteService } from './create-event-lib-route.service';
import { CreateGroupLibRouteService } from './create-group-lib-route.service';
import { DirectoryLibRouteService } from './directory-lib-route.service';
import { InboxLibRouteService, inboxScreens } from './inbox-lib-route.service';
import { MapLibRouteService } from './map-lib-route.service';
import { NewsLibRouteService, newsScreens } from './news-lib-route.service';
import { OrgSelectLibRouteService } from './org-select-lib-route.service';
import { PageLibRouteService } from './page-lib-route.service';
import { PairFinderLibRouteService } from './pair-finder-lib-route.service';
import { ProfileLibRouteService } from './profile-lib-route.service';
import { ParticipantLibRouteService, ParticipantListFilter, participantScreens } from './participant-lib-route.service';
import { ProductLibRouteService, productScreens } from './product-lib-route.service';
import { ProgramLibRouteService } from './program-lib-route.service';
import { screenStates, type ScreenViews } from './screen';
import { screens } from './screens.testing';
import { SettingsLibRouteService } from './settings-lib-route.service';
import { UnconferenceLibRouteService } from './unconference-lib-route.service';
import { VendorLibRouteService } from './vendor-lib-route.service';

/**
 * Stands in for the component of every screen. It stays empty because navigation is mocked and the
 * tests look at URLs; the dialog test also checks that this class reaches the dialog service.
 */
@Component({ selector: 'kiv-screen', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class ScreenComponent {}

/** The URL that a route service opens, or why it refuses. */
async function addressOf<S>(
  Service: Type<S>,
  open: (service: S) => Promise<unknown>,
  isPhone: boolean,
  organization: Partial<OrganizationJson> = {},
  views: readonly ScreenViews[] = [],
) {
  const load = async () => ScreenComponent;
  // A later entry of a Map replaces an earlier one with the same key, so `views` overrides the
  // default components of a screen. All the others keep a component for both devices, which gives
  // each variant a state of its own.
  const shown = new Map([...screens.map((screen) => [screen, { desktop: load, phone: load }] as const), ...views]);
  // Tests call this function several times, and a test module can't be configured again once
  // something was injected from it. The fixed account 'a' is where the 'PAIR-a-a' of the expected
  // URLs comes from.
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      provideRouter([...layoutStates, ...screenStates([...shown])]),
      provideStoreWith(),
      { provide: DeviceDetectService, useValue: { isPhone } },
      { provide: LoginService, useValue: { accountId: () => 'a' } },
    ],
  });
  // Has to happen before `open`: `ScreenService.organization` waits for a model of the event, so a
  // service that reads the settings would otherwise not get any further. The settings of the test
  // come last in the object and win over the defaults.
  TestBed.inject(OrganizationService).put('', [{ orgId: 'o', mtime: 1, ...organization }], {});
  const { stateService } = TestBed.inject(UIRouter);
  // Remains the result if the service never reaches `go`, for example because it opens a dialog.
  // This differs from undefined, which means that the state has no URL.
  let address: string | undefined = 'nowhere';
  // Records the target instead of entering it. The mock must return a promise, because
  // `ScreenService.enter` calls `catch` on the result. If a service navigates twice, the last
  // address counts.
  vi.spyOn(stateService, 'go').mockImplementation((state, params) => {
    // `href` builds the URL from the registered state, so '#/org/o/map/l' becomes '/org/o/map/l'.
    // Wrong parameters or an unregistered state therefore show up in the comparison.
    address = stateService.href(state, params)?.replace('#', '');
    return Promise.resolve() as never;
  });
  // A refusal becomes text such as 'Error: only phones have a screen for suggestions', so that a
  // table can expect it in the same column as a URL. The `await` matters: without it a rejected
  // promise would escape the catch.
  try {
    await open(TestBed.inject(Service));
  } catch (error) {
    return `${error}`;
  }
  return address;
}

/**
 * Shared by the rows below. The short ids can be found again in the URLs: `event` gives 'o' and
 * 'e', and `group` is written as 'GROUP-g'.
 */
const { ALL, BEST_MATCHES, SPEAKERS_MODERATORS } = ParticipantListFilter;
const event = OrgEventId.make('o', 'e');
const vendor = OrgVendorId.make('o', 'v');
const layer = OrgMapLayerId.make('o', 'l');
const group = ChatId.fromGroupId('g');

/** On a phone the same URL begins with "/m", unless the row gives another. */
const row = <S>(Service: Type<S>, open: (service: S) => Promise<unknown>, desktop: string, phone = `/m${desktop}`) =>
  [`${open}`, (isPhone: boolean) => addressOf(Service, open, isPhone), [desktop, phone]] as const;

// Each row becomes a tuple of the source text of its call, a function that runs it for a device,
// and the two expected addresses. The source text serves as the title of the test. A row with
// three arguments expects the phone URL to be the desktop one after '/m', so '/directory/list'
// stands for '/m/directory/list' as well. The fourth is needed where the devices lead to different
// screens, where both open the same URL, or where a call is refused.
it.each([
  row(ParticipantLibRouteService, (it) => it.gotoList('o', ALL), '/org/o/participants/list/participants'),
  row(ParticipantLibRouteService, (it) => it.gotoList('o', BEST_MATCHES), '/org/o/participants/list/favorites'),
  row(ParticipantLibRouteService, (it) => it.gotoList('o', SPEAKERS_MODERATORS), '/org/o/participants/list/speakers'),
  row(
    ParticipantLibRouteService,
    (it) => it.gotoDetail(OrgProfileId.make('o', 'p')),
    '/org/o/participants/participant/p',
    '/m/org/o/participants/pid/p',
  ),
  row(
    ParticipantLibRouteService,
    (it) => it.gotoAttendeeSelect(event, 'local'),
    '/m/org/o/participants/select/o/e/local',
    '/m/org/o/participants/select/o/e/local',
  ),
  row(ProgramLibRouteService, (it) => it.gotoLineUp('o'), '/org/o/program/line-up', '/m/org/o/program/list'),
  row(VendorLibRouteService, (it) => it.gotoList('o'), '/org/o/vendor/exibitors'),
  row(VendorLibRouteService, (it) => it.gotoList('o', VendorRole.SPONSOR), '/org/o/vendor/sponsors'),
  row(VendorLibRouteService, (it) => it.gotoDetail(vendor, VendorRole.SPONSOR), '/org/o/vendor/sponsor/v'),
  row(VendorLibRouteService, (it) => it.gotoDetail(vendor, VendorRole.NETWORKING_TABLE), '/org/o/networking-tables/table/v'),
  row(SettingsLibRouteService, (it) => it.gotoIndex(), '/settings/account', '/m/settings/list'),
  row(NewsLibRouteService, (it) => it.gotoCreate('o', 'PHOTO'), '/org/o/news/create/PHOTO'),
  row(NewsLibRouteService, (it) => it.gotoReport(OrgPostId.make('o', 'p')), '/org/o/report/post/p'),
  row(ContentReportLibRouteService, (it) => it.gotoReportBlurb(ChatBlurbId.make(group, 'b')), '/report/message/GROUP-g/b'),
  row(AgendaLibRouteService, (it) => it.gotoLectureDetail(event), '/org/o/agenda/lecture/e', '/m/org/o/program/lecture/e'),
  row(CreateGroupLibRouteService, (it) => it.gotoCreateName(), '/m/create-group/name', '/m/create-group/name'),
  row(CreateEventLibRouteService, (it) => it.gotoCreateEventGeneric(), '/create-event/chat/PAIR-a-a'),
  row(
    CreateEventLibRouteService,
    (it) => it.gotoCreateEventGeneric(group, EventType.VIDEOCALL),
    '/create-event/chat/GROUP-g?eventType=VIDEOCALL',
  ),
  row(
    PairFinderLibRouteService,
    (it) => it.gotoPairFinderCreate(OrgProfileId.make('o', 'p'), EventType.SPOT),
    '/org/o/pair-finder/participant/p/SPOT',
  ),
  row(PairFinderLibRouteService, (it) => it.gotoBoothFinder(vendor, EventType.PHONE_BOOTH), '/org/o/pair-finder/booth/v/PHONE_BOOTH'),
  row(
    CreateEventLibRouteService,
    (it) => it.gotoSuggestions(group),
    'Error: only phones have a screen for suggestions',
    '/m/create-event/suggestions/GROUP-g',
  ),
  row(DirectoryLibRouteService, (it) => it.gotoList(), '/directory/list'),
  row(InboxLibRouteService, (it) => it.gotoSelfChat(), '/inbox/chat/PAIR-a-a'),
  row(InboxLibRouteService, (it) => it.gotoSearch(ChatBlurbId.make(group, 'b')), '/inbox/search/GROUP-g/b'),
  row(InboxLibRouteService, (it) => it.gotoProfile(group), '/inbox/profile/GROUP-g'),
  row(ProfileLibRouteService, (it) => it.gotoChatProfile(ChatId.fromEventId('e')), '/agenda/event/e'),
  row(ProfileLibRouteService, (it) => it.gotoChatProfile(ChatId.fromOrgVendorAccountId(vendor, 'a')), '/org/o/vendor/exhibitor/v'),
  row(ProfileLibRouteService, (it) => it.gotoChatProfile(ChatId.fromOrgVendorAccountId(vendor, 'b')), '/inbox/profile/PAIR-a-b'),
  row(
    InboxLibRouteService,
    (it) => it.gotoChat(ChatId.fromOrgVendorId(vendor)),
    'Error: chat type does not have display chat: VENDOR-o-v',
    'Error: chat type does not have display chat: VENDOR-o-v',
  ),
  row(PageLibRouteService, (it) => it.gotoDetail(OrgPageId.make('o', 'p'), 'm'), '/org/o/info/m/p'),
  row(ProductLibRouteService, (it) => it.gotoList(OrgCatalogId.make('o', 'c')), '/org/o/products/c'),
  row(ProductLibRouteService, (it) => it.gotoDetail(OrgProductId.make('o', 'c', 'p')), '/org/o/products/c/p'),
  row(MapLibRouteService, (it) => it.gotoDetail(layer), '/org/o/map/l'),
  row(MapLibRouteService, (it) => it.gotoDetail(layer, { features: [OrgMapFeatureId.make('o', 'f')] }), '/org/o/map/l?map=features!f'),
  row(UnconferenceLibRouteService, (it) => it.gotoSchedule(OrgFormatId.make('o', 'f')), '/org/o/unconference/schedule/f'),
])('%s opens the screen of the device', async (_, open, addresses) => {
  // The two runs must follow each other, as they share the global TestBed and each one resets it.
  // `Promise.all` would mix them up.
  expect([await open(false), await open(true)]).toEqual(addresses);
});

// Going up without an earlier page has to end at a sensible parent. A product leads to its
// catalogue 'c', and the catalogue, which has no list above it, leads to the home page of the
// event.
it.each([
  [visitTo(inboxScreens.chat.phone, group), '/m/inbox/list'],
  [visitTo(agendaScreens.detail.phone, 'e'), '/m/agenda/all'],
  [visitTo(newsScreens.detail.phone, 'o', 'p'), '/m/org/o/news/list'],
  [visitTo(productScreens.detail.phone, 'o', 'c', 'p'), '/m/org/o/products/c'],
  [visitTo(participantScreens.detail.phone, 'o', 'p'), '/m/org/o/participants/list/participants'],
  [visitTo(productScreens.list.phone, 'o', 'c'), '/m/org/o/home'],
])('leads up from %o to %s, when it was opened first', async (from, address) => {
  expect(await addressOf(UpperScreenService, (it) => it.open(from), true, { isParticipantsEnabled: true })).toBe(address);
});

it('lists the networks on a page of their own only on phones', async () => {
  // The spies and features are set in here rather than before `addressOf`, because that function
  // resets the test module. Anything injected earlier would belong to a discarded injector.
  const openList = async (it: OrgSelectLibRouteService) => {
    vi.spyOn(TestBed.inject(NetworkSwitcherService), 'openPanel').mockReturnValue();
    TestBed.inject(FeatureService).enableAll(true);
    await it.openMobile();
  };
  // On desktops the panel opens instead, which is mocked, so no navigation is recorded.
  expect(await addressOf(OrgSelectLibRouteService, openList, false)).toBe('nowhere');
  expect(await addressOf(OrgSelectLibRouteService, openList, true)).toBe('/m/org-select');
  // Keeps whatever was stored during this test from reaching the ones after it.
  localStorage.clear();
});

// The rows show the precedence: with both participants and matches enabled, the full list wins,
// and matches come first only without it. With no list enabled the call fails instead of opening
// an empty page.
it.each<[string, Partial<OrganizationJson>, string]>([
  ['participants', { isParticipantsEnabled: true, isMatchesEnabled: true }, '/org/o/participants/list/participants'],
  ['matches', { isMatchesEnabled: true }, '/org/o/participants/list/favorites'],
  ['speakers', { menuConfig: { isSpeakersEnabled: true } }, '/org/o/participants/list/speakers'],
  ['nobody', {}, 'Error: all participant filter menu states are disabled'],
])('opens the first list of people that an event has: %s', async (_, organization, address) => {
  expect(await addressOf(ParticipantLibRouteService, (it) => it.gotoListDefault('o'), false, organization)).toBe(address);
});

// The order in the settings does not decide alone: table before list still opens the list. On
// phones the line-up is passed over, so the first row gives the table there, and the third, which
// offers nothing else, gives the list.
it.each([
  [['LINEUP_VIEW', 'TABLE_VIEW'], '/org/o/program/line-up', '/m/org/o/program/table'],
  [['TABLE_VIEW', 'LIST_VIEW'], '/org/o/program/list', '/m/org/o/program/list'],
  [['LINEUP_VIEW'], '/org/o/program/line-up', '/m/org/o/program/list'],
])('opens the programme as the event shows it: %s', async (programDisplay, ...addresses) => {
  // The cast lets a row state the one setting that matters, without the other fields of
  // `lectures`.
  const open = (isPhone: boolean) =>
    addressOf(ProgramLibRouteService, (it) => it.gotoProgram('o'), isPhone, { lectures: { programDisplay } } as object);
  expect([await open(false), await open(true)]).toEqual(addresses);
});

// Without these settings, the same two calls lead to '/vendor/sponsor/v' and '/vendor/sponsors',
// as the large table above expects. Detail and list have to switch together, or a sponsor would
// open outside the list that contains it.
it('opens sponsors in the list that they share with the exhibitors', async () => {
  // Hides the outer `event`, which is an id; here it holds the settings of the organization.
  const event = { isVendorEnabled: true, isVendorSponsorCombined: true };
  const open = (go: (it: VendorLibRouteService) => Promise<void>) => addressOf(VendorLibRouteService, go, false, event);
  expect(await open((it) => it.gotoDetail(vendor, VendorRole.SPONSOR))).toBe('/org/o/vendor/exhibitor/v');
  expect(await open((it) => it.gotoList('o', VendorRole.SPONSOR))).toBe('/org/o/vendor/exibitors');
});

it('opens a dialog in place of a screen, on desktops only', async () => {
  // Created outside `open`, so that the calls can still be checked after `addressOf` has returned.
  const openDialog = vi.fn();
  // Replaces the default views of this screen. With `dialog` alone, the desktop state carries the
  // dialog in its data, while the phone state has none and is entered as a page.
  const views = [[contentReportScreens.blurb, { dialog: async () => ScreenComponent, dialogSize: 'small' }]] as const;
  const open = async (it: ContentReportLibRouteService) => {
    vi.spyOn(TestBed.inject(DialogService), 'open').mockImplementation(openDialog);
    await it.gotoReportBlurb(ChatBlurbId.make(group, 'b'));
  };
  // `ScreenService.open` finds the dialog and shows it in place of calling `go`, hence no address.
  expect(await addressOf(ContentReportLibRouteService, open, false, {}, views)).toBe('nowhere');
  // The data are the parameters of the URL, in which the chat id is already text. The size comes
  // from the view.
  expect(openDialog).toHaveBeenCalledExactlyOnceWith(ScreenComponent, { size: 'small', data: { chatId: 'GROUP-g', blurbId: 'b' } });
  expect(await addressOf(ContentReportLibRouteService, open, true, {}, views)).toBe('/m/report/message/GROUP-g/b');
});
