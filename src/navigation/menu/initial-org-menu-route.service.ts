import { inject, Injectable } from '@angular/core';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { InitialNetworkMenuStateService } from './initial-network-menu-state.service';
import { OrgNetworkMenuState } from '../states/network-menu-state';
import { OrgMenuRouteService } from './org-menu-route.service';

/** Opens an event. */
@Injectable({ providedIn: 'root' })
export class InitialOrgMenuRouteService {
  private readonly initial = inject(InitialNetworkMenuStateService);
  private readonly routes = inject(OrgMenuRouteService);

  /** Opens the first tab of the event. If the event cannot be read, opens its home screen, which shows the error. */
  async goto(orgId: string): Promise<void> {
    const menu = await this.initial.orgNetworkMenu(orgId);
    await this.routes.gotoNetworkMenu(menu ?? new OrgNetworkMenuState(orgId, OrgMenuState.HOME));
  }

  gotoAdmin(orgId: string): Promise<void> {
    return this.routes.gotoNetworkMenu(new OrgNetworkMenuState(orgId, OrgMenuState.ADMIN));
  }
}
