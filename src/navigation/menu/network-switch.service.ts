import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { PageHistory } from '@core/leaving/page-history';
import { AccountService } from '@repositories/account/account.service';
import { SplashScreenService } from '../mobile/splash-screen.service';
import { AgencyAdminMenuLibRouteService } from '../screens/agency-admin-menu-lib-route.service';
import { AgencyMenuItem } from '../states/route-enums';
import { InitialOrgMenuRouteService } from './initial-org-menu-route.service';

/** Switches to another event or agency. */
@Injectable({ providedIn: 'root' })
export class NetworkSwitchService {
  private readonly accounts = inject(AccountService);
  private readonly device = inject(DeviceDetectService);
  private readonly history = inject(PageHistory);
  private readonly splashes = inject(SplashScreenService);
  private readonly orgMenu = inject(InitialOrgMenuRouteService);
  private readonly agencyMenu = inject(AgencyAdminMenuLibRouteService);

  switchToOrg(orgId: string): Promise<void> {
    if (this.device.isPhone) this.splashes.show(orgId);
    this.accounts.update({ lastSwitchedOrgId: orgId }); // so that other devices start in this event; a failure is ignored
    return this.history.beginWith(() => this.orgMenu.goto(orgId)); // the arrow stays in the event, and leads to its home
  }

  /** Opens the agency's back office; `orgId` is the event that the user comes from. */
  switchToAgency(agencyId: string, orgId?: string): Promise<void> {
    return this.agencyMenu.gotoAdmin(agencyId, orgId, AgencyMenuItem.AGENCY_COMPANY);
  }
}
