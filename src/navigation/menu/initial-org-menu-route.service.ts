import { inject, Injectable } from '@angular/core';
import { LoginService } from '@core/session/login.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { ScreenService } from '../screens/screen.service';
import { OrgNetworkMenuState } from '../states/network-menu-state';
import { InitialNetworkMenuStateService } from './initial-network-menu-state.service';
import { OrgMenuRouteService } from './org-menu-route.service';

/** Opens an event. */
@Injectable({ providedIn: 'root' })
export class InitialOrgMenuRouteService {
  private readonly initial = inject(InitialNetworkMenuStateService);
  private readonly routes = inject(OrgMenuRouteService);
  private readonly screens = inject(ScreenService);
  private readonly login = inject(LoginService);
  private readonly wanted = inject(WantedPlaceService);

  /** Opens what the user has asked for last in an event that was closed to them. */
  refused?: { readonly orgId: string; readonly open: () => Promise<unknown> };

  /**
   * Opens that, else what the user had asked for before the login, else the first tab of the event. If the event cannot be read, opens its
   * home screen, which shows the error.
   */
  async goto(orgId: string): Promise<void> {
    const { refused } = this;
    this.refused = undefined;
    const place = this.login.isLoginFull() && this.wanted.isIn(orgId) ? this.wanted.take() : undefined;
    if (refused?.orgId === orgId) return void (await refused.open());
    if (place) return this.screens.openAddress(place);
    const menu = await this.initial.orgNetworkMenu(orgId);
    await this.routes.gotoNetworkMenu(menu ?? new OrgNetworkMenuState(orgId, OrgMenuState.HOME));
  }
}
