import { inject, Injectable } from '@angular/core';
import { AuthScope } from '@core/session/claims.api';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { OrgAdminMenuItem } from '../states/org-admin-menu-item';
import { orgRouteState, texts } from '../states/route-kind';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

class OrgAdminRouteState extends orgRouteState(texts('orgId', 'item'), { tabs: [OrgMenuState.ADMIN] }) {}

export const orgAdminScreens = {
  item: new Screen(OrgAdminRouteState, 'org-admin-lib.item', '/admin/:item', {
    ...inOrg,
    orgMenuState: OrgMenuState.ADMIN,
    sufficientScope: [AuthScope.LOGIN],
    title: $localize`:@@screens.admin:Administration`,
  }),
};

@Injectable({ providedIn: 'root' })
export class OrgAdminMenuLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoAdmin(orgId: string, item: OrgAdminMenuItem): Promise<void> {
    return this.screens.open(orgAdminScreens.item, orgId, item);
  }
}
