import { inject, Injectable, Injector } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { AuthScope } from '@core/session/claims.api';
import { LoginService } from '@core/session/login.service';
import { LogoutHomeRouteService } from '../guards/logout-home-route.service';
import { StartupTaskQueueService } from './startup-task-queue.service';

/** Chooses the first screen. */
@Injectable({ providedIn: 'root' })
export class InitialRouteService {
  private readonly queue = inject(StartupTaskQueueService);
  private readonly login = inject(LoginService);
  private readonly logoutHome = inject(LogoutHomeRouteService);
  private readonly injector = inject(Injector);

  /** Resolves when the first screen, or the target of a link, has been reached; rejects if that failed. */
  go(): Promise<void> {
    const isBackFromLink = this.queue.isLocked('INITIAL_ROUTE');
    return this.queue.enqueue({
      name: 'Initial route',
      conflicts: isBackFromLink ? [] : ['APP_LINK', 'INITIAL_ROUTE'],
      run: () => this.route(),
    });
  }

  private async route(): Promise<void> {
    if (!this.login.isAuthorized() && !this.login.jwt?.hasScope(AuthScope.ORG_EDIT)) return this.logoutHome.goLogoutHome();
    const { SessionHomeRouteService } = await importWhenConnected(() => import('./session-services'));
    return this.injector.get(SessionHomeRouteService).goHome();
  }
}
