import { inject, Injectable, Injector } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { AuthScope } from '@core/session/claims.api';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { VendorRole } from '@repositories/organization/vendor-role';
import { OrgRouteState, OrgVendorRouteState } from '../states/route-states';
import { NetworkingTableLibRouteService } from './networking-table-lib-route.service';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

const inSponsors = { ...inOrg, orgMenuState: OrgMenuState.SPONSORS, title: $localize`:@@screens.sponsors:Sponsors` };
const inExhibitors = { ...inOrg, orgMenuState: OrgMenuState.VENDORS, title: $localize`:@@screens.exhibitors:Exhibitors` };
/** Exhibitors edit their page there, also before the event opens. */
const withEditing = { sufficientScope: [AuthScope.LOGIN, AuthScope.ORG_ANON, AuthScope.ORG_EDIT] };

export const vendorScreens = {
  sponsors: new Screen(OrgRouteState, 'vendor-lib.sponsor', '/vendor/sponsors', inSponsors),
  sponsor: new Screen(OrgVendorRouteState, 'vendor-lib.sponsor-detail', '/vendor/sponsor/:vendorId', {
    ...inSponsors,
    ...withEditing,
  }),
  exhibitors: new Screen(OrgRouteState, 'vendor-lib.exhibitor', '/vendor/exibitors', inExhibitors),
  exhibitor: new Screen(OrgVendorRouteState, 'vendor-lib.exhibitor-detail', '/vendor/exhibitor/:vendorId', {
    ...inExhibitors,
    ...withEditing,
  }),
};

@Injectable({ providedIn: 'root' })
export class VendorLibRouteService {
  private readonly screens = inject(ScreenService);
  private readonly injector = inject(Injector);
  private readonly networkingTables = inject(NetworkingTableLibRouteService);

  gotoList(orgId: string, role?: VendorRole): Promise<void> {
    switch (role) {
      case VendorRole.NETWORKING_TABLE:
        return this.networkingTables.gotoList(orgId);
      case VendorRole.SPONSOR:
        return this.gotoSponsorList(orgId);
      default:
        return this.gotoExhibitorList(orgId);
    }
  }

  gotoDetail(orgVendorId: OrgVendorId, role?: VendorRole): Promise<void> {
    switch (role) {
      case VendorRole.NETWORKING_TABLE:
        return this.networkingTables.gotoDetail(orgVendorId);
      case VendorRole.SPONSOR:
        return this.gotoSponsorDetail(orgVendorId);
      default:
        return this.gotoExhibitorDetail(orgVendorId);
    }
  }

  /** For callers that know the id but not the vendor's role. */
  async gotoDetailWithGuessedRole(orgVendorId: OrgVendorId): Promise<void> {
    const { VendorService } = await import('../startup/session-services');
    const exhibitor = await completeOrLatest(this.injector.get(VendorService).vendorProjection(orgVendorId, true), (it) => !!it);
    return this.gotoDetail(orgVendorId, exhibitor?.primaryRole);
  }

  async gotoSponsorList(orgId: string): Promise<void> {
    return this.screens.open((await this.isOneList(orgId)) ? vendorScreens.exhibitors : vendorScreens.sponsors, orgId);
  }

  gotoExhibitorList(orgId: string): Promise<void> {
    return this.screens.open(vendorScreens.exhibitors, orgId);
  }

  async gotoSponsorDetail({ orgId, vendorId }: OrgVendorId): Promise<void> {
    return this.screens.open((await this.isOneList(orgId)) ? vendorScreens.exhibitor : vendorScreens.sponsor, orgId, vendorId);
  }

  gotoExhibitorDetail({ orgId, vendorId }: OrgVendorId): Promise<void> {
    return this.screens.open(vendorScreens.exhibitor, orgId, vendorId);
  }

  /** Exhibitors and sponsors share a list, and the sponsors have no tab of their own. */
  private async isOneList(orgId: string): Promise<boolean> {
    const { OrganizationService } = await import('../startup/session-services');
    const event = await completeOrLatest(this.injector.get(OrganizationService).organizationModel(orgId, true), (it) => !!it);
    return !!event?.isVendorEnabled && event.isVendorSponsorCombined;
  }
}
