import { TestBed } from '@angular/core/testing';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import type { TokenClaims } from '@core/session/claims.api';
import { makeJwt } from '@core/session/jwt';
import { encodeJwt } from '@core/session/jwt.testing';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { InitialNetworkMenuStateService } from '../menu/initial-network-menu-state.service';
import { OrgMenuRouteService } from '../menu/org-menu-route.service';
import { AgendaLibRouteService } from '../screens/agenda-lib-route.service';
import { InboxLibRouteService } from '../screens/inbox-lib-route.service';
import { AgencyNetworkMenuState, EmptyNetworkMenuState, type NetworkMenuState, OrgNetworkMenuState } from '../states/network-menu-state';
import { AgencyMenuItem } from '../states/route-enums';
import { LoginDependentHomeRouteService } from './login-dependent-home-route.service';
import { LogoutHomeRouteService } from './logout-home-route.service';

const ids = { accountId: 'a', profileId: 'a' };
const login = { ...ids, scope: ['LOGIN'] };
const event = new OrgNetworkMenuState('o', OrgMenuState.LECTURES);
const agency = new AgencyNetworkMenuState('ag', undefined, AgencyMenuItem.AGENCY_GENERAL);
const none = new EmptyNetworkMenuState(false);

it.each<[string, Partial<TokenClaims> | undefined, NetworkMenuState, string]>([
  ['nobody', undefined, event, 'sign-in'],
  ['an account with an event', login, event, 'tab of o'],
  ['an account with an agency only', login, agency, 'inbox'],
  ['an account without any network', login, none, 'inbox'],
  ['an account that sees one event only', { ...ids, eventId: 'e', scope: ['EVENT'] }, none, 'event e'],
  ['an anonymous visitor', { sub: 'anon', orgId: 'o', scope: ['ORG_ANON'] }, event, 'sign-in'],
])('the home of %s', async (_, claims, network, expected) => {
  const went = vi.fn();
  const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(AuthPersistenceService, { getAuth: () => claims && makeJwt(encodeJwt(claims)) }),
      provide(InitialNetworkMenuStateService, { networkMenu: async () => network }),
      provide(OrgMenuRouteService, { gotoNetworkMenu: (menu: OrgNetworkMenuState) => went(`tab of ${menu.orgId}`) }),
      provide(InboxLibRouteService, { gotoList: () => went('inbox') }),
      provide(AgendaLibRouteService, { gotoDetail: (eventId: string) => went(`event ${eventId}`) }),
      provide(LogoutHomeRouteService, { goLogoutHome: () => went('sign-in') }),
    ],
  });
  await TestBed.inject(LoginDependentHomeRouteService).goHome();
  expect(went.mock.calls).toEqual([[expected]]);
});
