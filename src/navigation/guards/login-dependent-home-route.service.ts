import { inject, Injectable, Injector } from '@angular/core';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { AuthScope } from '@core/session/claims.api';
import { EventJwt } from '@core/session/jwt';
import { OrgMenuRouteService } from '../menu/org-menu-route.service';
import { AgendaLibRouteService } from '../screens/agenda-lib-route.service';
import { InboxLibRouteService } from '../screens/inbox-lib-route.service';
import { OrgBaseNetworkMenuState } from '../states/network-menu-state';
import { LogoutHomeRouteService } from './logout-home-route.service';

/** Opens the home screen that fits the user's login state. */
@Injectable({ providedIn: 'root' })
export class LoginDependentHomeRouteService {
  private readonly auth = inject(AuthPersistenceService);
  private readonly orgMenu = inject(OrgMenuRouteService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly logoutHome = inject(LogoutHomeRouteService);
  private readonly injector = inject(Injector);

  async goHome(): Promise<void> {
    const jwt = this.auth.getAuth();
    if (jwt?.hasScope(AuthScope.LOGIN)) {
      // Loaded lazily: not needed before the login.
      const { InitialNetworkMenuStateService } = await import('../startup/session-services');
      const network = await this.injector.get(InitialNetworkMenuStateService).networkMenu();
      return network instanceof OrgBaseNetworkMenuState ? this.orgMenu.gotoNetworkMenu(network) : this.inbox.gotoList();
    }
    return jwt instanceof EventJwt ? this.agenda.gotoDetail(jwt.eventId) : this.logoutHome.goLogoutHome();
  }
}
