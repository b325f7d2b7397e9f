/*
 * Checks what the route state classes derive from their parameters: the round trip through the
 * URL, the chat, the scopes and the network menu. A table holds one row per organisation class,
 * and a single test body runs on each row, so covering another such class takes only a new row.
 * The remaining tests cover the plain defaults of `RouteState` and the agency class, whose
 * organisation is optional.
 */
import { AuthScope } from '@core/session/claims.api';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { visitTo } from './visit-to.testing';
import type { OrgBaseNetworkMenuState } from './network-menu-state';
import { AgencyMenuItem, NetworkState, UserMenuState } from './route-enums';
import { RouteState, type RouteStateConfig } from './route-state';
import {
  AgencyRouteState,
  OrgCatalogRouteState,
  OrgEventParamRouteState,
  OrgEventRouteState,
  OrgMapLayerRouteState,
  OrgPageRouteState,
  OrgPostRouteState,
  OrgProductRouteState,
  OrgProfileRouteState,
  OrgRouteState,
  OrgVendorRouteState,
} from './route-states';

const { ADMIN, HOME, INFO, LECTURES, MAP, PARTICIPANTS, PRODUCT, SPONSORS, UNCONFERENCE, VENDORS, VIP_SPOT } = OrgMenuState;
/**
 * The two ids differ so that the profile row shows which is used: its chat `PROFILE-my-their`
 * contains `profileId`, not `accountId`.
 */
const user = { accountId: 'me', profileId: 'my' };

interface Case {
  /** In the order of the arguments. */
  readonly params: Readonly<Record<string, string>>;
  /**
   * Left out where the kind of screen has no chat; the test then expects undefined.
   */
  readonly chat?: string;
  readonly sidebar?: string;
  /** Of a few tabs, those that the kind of screen can select. */
  readonly tabs?: readonly OrgMenuState[];
}

/**
 * `tabs` must follow the order of `all` in the test below, since the menus are collected in that
 * order. `OrgRouteState` accepts all tabs, yet its row lacks INFO, MAP, PRODUCT and UNCONFERENCE:
 * their menus also need a page menu, map layer, catalog or format id, which its parameters do not
 * have.
 */
const cases: readonly (readonly [new (name: string, config?: RouteStateConfig) => RouteState, Case])[] = [
  [OrgRouteState, { params: { orgId: 'o' }, chat: 'ORGA-o', tabs: [ADMIN, HOME, LECTURES, PARTICIPANTS, SPONSORS, VENDORS, VIP_SPOT] }],
  [OrgEventRouteState, { params: { orgId: 'o', eventId: 'e' }, chat: 'LECTURE-o-e', tabs: [LECTURES] }],
  [OrgEventParamRouteState, { params: { orgId: 'o', eventId: 'e', stringParam: 'local' }, chat: 'LECTURE-o-e', tabs: [LECTURES] }],
  [OrgVendorRouteState, { params: { orgId: 'o', vendorId: 'v' }, chat: 'VENDOR-o-v', tabs: [SPONSORS, VENDORS, VIP_SPOT] }],
  [OrgCatalogRouteState, { params: { orgId: 'o', catalogId: 'c' }, tabs: [ADMIN, PRODUCT] }],
  [OrgProductRouteState, { params: { orgId: 'o', catalogId: 'c', productId: 'p' }, tabs: [PRODUCT] }],
  [
    OrgPostRouteState,
    {
      params: { orgId: 'o', postId: 'p' },
      chat: 'POST-o-p',
      tabs: [ADMIN, HOME, LECTURES, PARTICIPANTS, SPONSORS, VENDORS, VIP_SPOT],
    },
  ],
  [OrgProfileRouteState, { params: { orgId: 'o', profileId: 'their' }, chat: 'PROFILE-my-their', tabs: [PARTICIPANTS] }],
  [OrgPageRouteState, { params: { orgId: 'o', pageMenuId: 'm', pageId: 'p' }, tabs: [INFO] }],
  [OrgMapLayerRouteState, { params: { orgId: 'o', mapLayerId: 'l', map: 'features!f!g' }, tabs: [ADMIN, MAP] }],
];

describe('route states of an organisation', () => {
  it.each(cases)('%o', (Kind, { params, chat, tabs = [] }) => {
    const state = new Kind('a');
    // Starts from the URL side because `args` may return objects, such as the `MapRouteQueryParam`
    // of a map layer; comparing the strings again shows that nothing was lost on the way.
    expect(state.params(...state.args(params))).toEqual(params);
    expect(state.networkState).toBe(NetworkState.ORG);
    expect(state.sufficentScope.toArray()).toEqual([AuthScope.LOGIN, AuthScope.ORG_ANON]);
    expect(state.chatId(user, params)?.toString()).toBe(chat);

    const all = [ADMIN, HOME, INFO, LECTURES, MAP, PARTICIPANTS, PRODUCT, SPONSORS, UNCONFERENCE, VENDORS, VIP_SPOT];
    // The tab is part of the configuration, so each one needs a new state. A tab that the kind
    // cannot select gives undefined, which becomes an empty array and vanishes in `flatMap`.
    const menus = all.flatMap((orgMenuState) => new Kind('a', { orgMenuState }).networkMenu(params) ?? []) as OrgBaseNetworkMenuState[];
    expect(menus.map((menu) => menu.orgMenu)).toEqual(tabs);
    expect(menus.every((menu) => menu.orgId === 'o')).toBe(true);
  });

  it('let a screen replace the default scopes', () => {
    // The screen's own configuration is spread last, so its array replaces the default one as a
    // whole; the two lists are not merged.
    expect(new OrgRouteState('a', { sufficientScope: [AuthScope.NONE] }).sufficentScope.toArray()).toEqual([AuthScope.NONE]);
  });
});

describe('other route states', () => {
  it('ask for a login and select no menu by default', () => {
    const state = new RouteState('a');
    expect(state.sufficentScope.toArray()).toEqual([AuthScope.LOGIN]);
    expect(state).toMatchObject({ menuState: UserMenuState.NONE, networkState: NetworkState.NONE, greyBackground: false });
    expect(state.config).toEqual({ orgAdminMenuItem: 'NONE' });
  });

  it('write "none" for the missing organisation of an agency', () => {
    const state = new AgencyRouteState('a', { agencyMenuItem: AgencyMenuItem.AGENCY_GENERAL });
    expect(state.params('ag')).toEqual({ agencyId: 'ag', orgId: 'none' });
    expect(state.args({ agencyId: 'ag', orgId: 'none' })).toEqual(['ag', undefined]);
    // `visitTo` passes the arguments through `params`, so the menu is built from "none" and must
    // still report no organisation.
    expect(visitTo(state, 'ag').networkMenu()).toMatchObject({ agencyId: 'ag', orgId: undefined });
    expect(visitTo(state, 'ag', 'o').networkMenu()).toMatchObject({ agencyId: 'ag', orgId: 'o' });
  });
});
