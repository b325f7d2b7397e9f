/*
 * Builds the states of the console and decides on entry whether the user may go on. The pages of
 * the areas, the start page and the check-in screens become states whose redirectTo is the guard,
 * which looks at the rights first, then at the page and the device, and last at a redirection that
 * the state brought along. The two open states translate the item in their address into a screen
 * for this device. They skip the guard, which runs on the state they lead to.
 */
import type { Type } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { LoginService } from '@core/session/login.service';
import { AuthScope } from '@core/session/claims.api';
import { type AnyScreen, inOrg, Screen, screenStates } from '@navigation/screens/screen';
import { ScreenService } from '@navigation/screens/screen.service';
import { homeScreens } from '@navigation/screens/home-lib-route.service';
import type { OrgAdminMenuItem } from '@navigation/states/org-admin-menu-item';
import { orgRouteState, plainArguments } from '@navigation/states/route-kind';
import { namedState, type StateDeclaration } from '@navigation/states/state-declaration';
import type { UrlOf } from '@navigation/states/state-params';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import type { Transition } from '@uirouter/angular';
import { firstValueFrom } from 'rxjs';
import { consoleAreas } from './console-areas';
import type { ConsolePage } from './console-page';
import { mayOrganise, sayWhoMayOrganise } from './console-rights';

class OrgAdminRouteState extends orgRouteState(plainArguments('orgId'), { tabs: [OrgMenuState.ADMIN] }) {}

const startPage: ConsolePage = {
  item: 'MOBILE_ORG_ADMIN_MENU',
  label: $localize`:@@org_admin_mobile_menu.event_administration:Event Administration`,
  state: 'org-admin-menu-lib.mobile-menu',
  url: '/start',
  load: () => import('../start/mobile-org-admin-menu.component').then((m) => m.MobileOrgAdminMenuComponent),
};

const inConsole = { ...inOrg, orgMenuState: OrgMenuState.ADMIN, sufficientScope: [AuthScope.LOGIN] } as const;

/**
 * The Set compares by identity, so a page object that stands in several areas gives one screen,
 * and its state name is declared once.
 */
const pages = [...new Set([startPage, ...consoleAreas.flatMap((area) => area.pages)])].map(({ load, item, label, state, url }) => {
  const screen = new Screen(OrgAdminRouteState, state, url, { ...inConsole, orgAdminMenuItem: item, title: label });
  return { item, screen, load };
});

/** The screens at the door, which only phones have. They fill the frame, and their names lead to them before the console is loaded. */
const checkInStates = [
  checkInState('check-in', '/check-in', $localize`:@@org_admin_mobile_menu.check_in:On-site check-in`, scanner),
  checkInState('check-in-session', '/check-in/session/:eventId', $localize`:@@mobile_lib.button.check_in:Check in`, scanner),
  checkInState('check-in-list', '/check-in/list', $localize`:@@ticket_scan_lib.list.title:Manual check-in`, () =>
    import('../check-in/list/ticket-list.component').then((m) => m.TicketListComponent),
  ),
];

/**
 * A function declaration, because checkInStates refers to it further up while the module is
 * evaluated. A const would not be initialised by then.
 */
function scanner() {
  return import('../check-in/scan/check-in-scan.component').then((m) => m.CheckInScanComponent);
}

/**
 * Hoisted for the same reason as scanner. The state borrows the item of the start page, so the
 * guard treats a check-in screen as it treats that page and sends desktops to the settings.
 */
function checkInState<Name extends 'check-in' | 'check-in-list' | 'check-in-session'>(
  name: Name,
  url: UrlOf<`mobile-ngx-org-admin-layout.${Name}`>,
  title: string,
  load: () => Promise<Type<unknown>>,
): StateDeclaration {
  const config = { ...inConsole, orgAdminMenuItem: 'MOBILE_ORG_ADMIN_MENU' } as const;
  const mivora = new OrgAdminRouteState(`mobile-ngx-org-admin-layout.${name}`, config);
  // Targets the content view of the outer phone layout, which the console's own phone layout
  // otherwise occupies. That is how the screen fills the frame, without the page bar.
  return { mivora, url, data: { title }, views: { 'content@mobile-ngx-org-layout': load } };
}

/**
 * Undefined if no page has the item, which is the case for an area whose item belongs to none of
 * its pages.
 */
const screenOf = (wanted: OrgAdminMenuItem) => pages.find(({ item }) => item === wanted)?.screen;

/** The page itself, or the first page of the area. On phones, GENERAL is the start page, which desktops do not have. */
function targetOf(item: OrgAdminMenuItem, isPhone: boolean): AnyScreen {
  // Has to come first: the last resort below calls this function again with GENERAL, and this line
  // ends that recursion.
  if (item === 'GENERAL' || item === 'MOBILE_ORG_ADMIN_MENU') return screenOf(isPhone ? 'MOBILE_ORG_ADMIN_MENU' : 'ORG_SETTINGS')!;
  const first = consoleAreas.find((area) => area.item === item)?.pages[0];
  // A page's own item wins over an area's. The item can come straight from an address, so it may
  // match nothing: on a desktop an unknown one ends at ORG_SETTINGS, on a phone at the start page.
  return screenOf(item) ?? (first && screenOf(first.item)) ?? targetOf('GENERAL', isPhone);
}

/** A redirection to the screen of this device. */
function redirect(transition: Transition, screenFor: (isPhone: boolean) => AnyScreen) {
  const { isPhone } = transition.injector().get<DeviceDetectService>(DeviceDetectService);
  const { phone, desktop } = screenFor(isPhone);
  // Of the parameters, orgId alone goes along. The item of an open address or the eventId of a
  // check-in session is dropped.
  return { state: (isPhone ? phone : desktop).name, params: { orgId: transition.params().orgId } };
}

const open = (transition: Transition) => redirect(transition, (isPhone) => targetOf(transition.params().item, isPhone));

/** What the device remembers may be from before the user became an organiser, so it turns nobody away while the backend can be asked. */
async function eventAtDoor(transition: Transition, login: LoginService): Promise<OrganizationModel> {
  const { orgId } = transition.params();
  const event = await transition.injector().get<ScreenService>(ScreenService).organization(orgId);
  // A remembered right is enough to enter. A refusal counts at once if the event came from the
  // backend, and is checked again if it came from the cache.
  if (mayOrganise(event, login) || !event.meta.isFromCache) return event;
  // If the new reading yields null or undefined, the remembered event decides.
  return (await firstValueFrom(event.readAnew())) ?? event;
}

/** Leads those who may not organise the event to its home, and away from pages that are not for the user or the device. */
async function guard(transition: Transition, { mivora, redirectTo }: StateDeclaration) {
  const injector = transition.injector();
  const login = injector.get<LoginService>(LoginService);
  const event = await eventAtDoor(transition, login);
  if (!mayOrganise(event, login)) {
    // An event in any other condition leads to the home screen without this message.
    // leaveWithoutRights makes the same distinction for users who are already inside.
    if (event.isNormal() || event.isSpecialPermission()) sayWhoMayOrganise(injector.get<ToastService>(ToastService));
    return redirect(transition, () => homeScreens.home);
  }
  const { isPhone } = injector.get<DeviceDetectService>(DeviceDetectService);
  const item = mivora?.config.orgAdminMenuItem;
  // OPTIONS is for platform administrators, whatever the device. The item of the start page, which
  // the check-in screens share, is for phones.
  const isElsewhere = item === 'OPTIONS' ? !login.isAdmin() : item === 'MOBILE_ORG_ADMIN_MENU' && !isPhone;
  // Cannot loop: GENERAL resolves to the start page on phones and to ORG_SETTINGS on desktops, and
  // both pass the test above when the guard runs again.
  if (isElsewhere) return redirect(transition, () => targetOf('GENERAL', isPhone));
  // The guard takes the place of the state's own redirectTo, so it calls that function itself once
  // the rights are settled. Undefined lets the transition go on.
  return typeof redirectTo === 'function' ? redirectTo(transition) : undefined;
}

/** The console's states. The app loads them when somebody opens the console. */
export const consoleStates: readonly StateDeclaration[] = [
  {
    name: 'ngx-org-admin-layout',
    abstract: true,
    parent: 'ngx-org-layout',
    url: '/admin',
    views: {
      'sidebar@ngx-org-layout': () => import('./console-sidebar.component').then((m) => m.ConsoleSidebarComponent),
      'content@ngx-org-layout': () => import('./content.component').then((m) => m.ContentComponent),
    },
  },
  {
    name: 'mobile-ngx-org-admin-layout',
    abstract: true,
    parent: 'mobile-ngx-org-layout',
    url: '/admin',
    views: { 'content@mobile-ngx-org-layout': () => import('./phone-layout.component').then((m) => m.PhoneLayoutComponent) },
  },
  namedState('ngx-org-admin-layout.open', { url: '/open/:item', redirectTo: open }),
  namedState('mobile-ngx-org-admin-layout.open', { url: '/open/:item', redirectTo: open }),
  ...[
    ...screenStates(
      pages.map(({ screen, load, item }) => [screen, item === 'MOBILE_ORG_ADMIN_MENU' ? { phone: load } : { desktop: load, phone: load }]),
    ),
    ...checkInStates,
  ].map((state) => (state.mivora ? { ...state, redirectTo: (transition: Transition) => guard(transition, state) } : state)),
];
