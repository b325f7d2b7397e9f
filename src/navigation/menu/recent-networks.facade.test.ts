/*
 * Checks that visited networks are remembered per account, latest first and without duplicates,
 * and that they outlast a restart, which is played by rebuilding the injector while `localStorage`
 * stays.
 */
import { TestBed } from '@angular/core/testing';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { encodeJwt } from '@core/session/jwt.testing';
import { firstValueFrom } from 'rxjs';
import { visitTo } from '../states/visit-to.testing';
import { AgencyMenuItem } from '../states/route-enums';
import { AgencyRouteState, OrgRouteState } from '../states/route-states';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { RecentNetworksFacade } from './recent-networks.facade';
import { MenuFacade } from './menu.facade';

/**
 * The token has to be set before the facade is injected, because the facade reads its stored list
 * while it is being constructed.
 */
function load(accountId: string) {
  TestBed.resetTestingModule();
  TestBed.inject(AuthPersistenceService).setAuthStr(encodeJwt({ accountId, profileId: accountId, scope: ['LOGIN'] }));
  const facade = TestBed.inject(RecentNetworksFacade);
  return { facade, menu: TestBed.inject(MenuFacade), orgs: () => firstValueFrom(facade.recentlyUsedOrgs) };
}

it('keeps the networks that an account was in, by whatever way, until the account takes one out', async () => {
  localStorage.clear();
  const { facade, menu, orgs } = load('anna');
  const program = new OrgRouteState('program', { orgMenuState: OrgMenuState.LECTURES });
  // Traced: a, then b a, unchanged by the second b, then c b a, and the last visit moves a to the
  // front: a c b.
  for (const orgId of ['a', 'b', 'b', 'c', 'a']) menu.routeStateUpdated(visitTo(program, orgId));
  menu.routeStateUpdated(visitTo(new AgencyRouteState('company', { agencyMenuItem: AgencyMenuItem.AGENCY_COMPANY }), 'agency', 'a'));
  expect(await orgs()).toEqual(['a', 'c', 'b']);
  facade.removeRecentlyUsedOrg('c');

  // Another account on the same device starts with an empty list.
  expect(await load('ben').orgs()).toEqual([]);
  // A fresh facade for the first account shows that the removal of c was stored too, not just
  // applied in memory.
  const again = load('anna');
  expect(await again.orgs()).toEqual(['a', 'b']);
  expect(await firstValueFrom(again.facade.recentlyUsedAgency)).toEqual({ agencyId: 'agency', orgId: 'a' });
});
