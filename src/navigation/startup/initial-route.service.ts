import { inject, Injectable, Injector } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { NativeFirebaseMessagingService } from '@core/push/native-firebase-messaging.service';
import { AuthScope } from '@core/session/claims.api';
import { LoginService } from '@core/session/login.service';
import { SECOND } from '@core/time/time-units';
import { LogoutHomeRouteService } from '../guards/logout-home-route.service';
import { StartupTaskQueueService } from './startup-task-queue.service';

/** A phone that has not said by then what has started the app shows the first screen. */
const LONGEST_WAIT = 3 * SECOND;

/** Chooses the first screen. */
@Injectable({ providedIn: 'root' })
export class InitialRouteService {
  private readonly queue = inject(StartupTaskQueueService);
  private readonly login = inject(LoginService);
  private readonly notifications = inject(NativeFirebaseMessagingService);
  private readonly logoutHome = inject(LogoutHomeRouteService);
  private readonly injector = inject(Injector);

  /** Resolves when the first screen, or the target of a link, has been reached; rejects if that failed. */
  async go(): Promise<void> {
    const isBackFromLink = this.queue.isLocked('INITIAL_ROUTE');
    // The link or the notification that has started the phone app, if any, is then in the queue.
    if (!isBackFromLink) await Promise.race([this.notifications.started, new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT))]);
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
