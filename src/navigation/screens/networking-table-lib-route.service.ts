import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { OrgRouteState, OrgVendorRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

const inTables = { ...inOrg, orgMenuState: OrgMenuState.VIP_SPOT, title: $localize`:@@screens.networking_tables:Networking tables` };

export const networkingTableScreens = {
  list: new Screen(OrgRouteState, 'networking-table-lib.list', '/networking-tables/list', inTables),
  detail: new Screen(OrgVendorRouteState, 'networking-table-lib.detail', '/networking-tables/table/:vendorId', inTables),
};

@Injectable({ providedIn: 'root' })
export class NetworkingTableLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoList(orgId: string): Promise<void> {
    return this.screens.open(networkingTableScreens.list, orgId);
  }

  gotoDetail({ orgId, vendorId }: OrgVendorId): Promise<void> {
    return this.screens.open(networkingTableScreens.detail, orgId, vendorId);
  }
}
