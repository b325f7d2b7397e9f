import { inject, Injectable } from '@angular/core';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { ScreenService } from '../screens/screen.service';
import { OrgNetworkMenuState } from '../states/network-menu-state';
import type { RouteInstance } from '../states/route-state';
import { InitialNetworkMenuStateService } from './initial-network-menu-state.service';
import { OrgMenuRouteService } from './org-menu-route.service';

/** Opens an event. */
@Injectable({ providedIn: 'root' })
export class InitialOrgMenuRouteService {
  private readonly initial = inject(InitialNetworkMenuStateService);
  private readonly routes = inject(OrgMenuRouteService);
  private readonly screens = inject(ScreenService);

  /** The screen that the user has asked for last in an event that was closed to them. */
  refused?: RouteInstance;

  /** Opens that screen, else the first tab of the event. If the event cannot be read, opens its home screen, which shows the error. */
  async goto(orgId: string): Promise<void> {
    const { refused } = this;
    this.refused = undefined;
    if (refused?.networkOrgId() === orgId) return this.screens.goTo(refused.state.name, refused.params);
    const menu = await this.initial.orgNetworkMenu(orgId);
    await this.routes.gotoNetworkMenu(menu ?? new OrgNetworkMenuState(orgId, OrgMenuState.HOME));
  }

  gotoAdmin(orgId: string): Promise<void> {
    return this.routes.gotoNetworkMenu(new OrgNetworkMenuState(orgId, OrgMenuState.ADMIN));
  }
}
