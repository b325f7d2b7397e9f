/*
 * Builds the router states of the back office from the list of areas, once for desktop and once
 * for phones. Entering by an item's id passes through an open state, which redirects to the
 * matching page. The page's own state then runs guard() before anything is shown.
 */
import { DeviceDetectService } from '@core/config/device-detect.service';
import { LoginService } from '@core/session/login.service';
import { ROOT_STATE } from '@navigation/screens/home-lib-route.service';
import { MobileMenuState, NavLevel, UserMenuState } from '@navigation/states/route-enums';
import { AgencyRouteState } from '@navigation/states/route-states';
import { namedState, type StateDeclaration } from '@navigation/states/state-declaration';
import { Screen, screenStates } from '@navigation/screens/screen';
import { AgencyService } from '@repositories/agency/agency.service';
import { mayEnterAgency } from '@repositories/agency/may-administer';
import { ToastService } from '@ui-kit/toasts/toast.service';
import type { Transition } from '@uirouter/angular';
import { agencyAreas } from './agency-areas';
import { sayWhoMayAdminister } from './agency-rights';

const inAgency = { navLevel: NavLevel.ORG, menuState: UserMenuState.ORG, mobileMenuState: MobileMenuState.ORG } as const;

/**
 * Each page carries its own id and that of its area. As find() takes the first match, an area's id
 * leads to its first page.
 */
const pages = agencyAreas.flatMap((area) =>
  area.pages.map(({ item, label, state, url, load }) => {
    const screen = new Screen(AgencyRouteState, state, url, { ...inAgency, agencyMenuItem: item, title: label });
    return { items: [item, area.item], screen, load };
  }),
);

/** Leads to the page, or to the first one of the area. */
function open(transition: Transition) {
  const { isPhone } = transition.injector().get<DeviceDetectService>(DeviceDetectService);
  const { agencyId, orgId, item } = transition.params();
  // The parameter is the part of an id after a dot: 'x' finds an id ending in '.x'. An unknown one
  // falls back to the first page, so the list must not be empty.
  const { screen } = pages.find(({ items }) => items.some((it) => it.endsWith(`.${item}`))) ?? pages[0]!;
  return { state: (isPhone ? screen.phone : screen.desktop).name, params: { agencyId, orgId } };
}

/** Leads those who may not administer the agency to the home of the app. */
async function guard(transition: Transition, { redirectTo }: StateDeclaration) {
  const injector = transition.injector();
  const [agencies, login] = [injector.get<AgencyService>(AgencyService), injector.get<LoginService>(LoginService)];
  // The router waits for this promise, so the page is not entered before the answer is there.
  if (!(await mayEnterAgency(transition.params().agencyId, agencies, login))) {
    sayWhoMayAdminister(injector.get<ToastService>(ToastService));
    return { state: ROOT_STATE };
  }
  // guard() takes the place of the state's own redirect, so a redirect given as a function is run
  // here for those let in.
  return typeof redirectTo === 'function' ? redirectTo(transition) : undefined;
}

/**
 * Both are functions, so the router fetches the components only when a layout state is entered.
 */
const sidebar = () => import('./agency-sidebar.component').then((m) => m.AgencySidebarComponent);
const frame = () => import('./agency-frame.component').then((m) => m.AgencyFrameComponent);
/**
 * Shared by both layouts, so an address has the same form on desktop and phone.
 */
const url = '/agency/:agencyId/:orgId';

/** The states of an agency's back office. The app loads them when somebody opens it. */
export const agencyStates: readonly StateDeclaration[] = [
  {
    name: 'ngx-agency-layout',
    abstract: true,
    parent: 'ngx-layout',
    url,
    views: { 'sidebar@ngx-layout': sidebar, 'content@ngx-layout': frame },
  },
  { name: 'mobile-ngx-agency-layout', abstract: true, parent: 'mobile-ngx-layout', url, views: { 'content@mobile-ngx-layout': frame } },
  namedState('ngx-agency-layout.open', { url: '/open/:item', redirectTo: open }),
  namedState('mobile-ngx-agency-layout.open', { url: '/open/:item', redirectTo: open }),
  ...screenStates(pages.map(({ screen, load }) => [screen, { desktop: load, phone: load }])).map((state) =>
    state.mivora ? { ...state, redirectTo: (transition: Transition) => guard(transition, state) } : state,
  ),
];
