import { inject, Injectable } from '@angular/core';
import { SECOND } from '../time/time-units';
import { AuthPersistenceService } from './auth-persistence.service';
import { ReloadService } from './reload.service';

@Injectable({ providedIn: 'root' })
export class LogoutActionService {
  private readonly session = inject(AuthPersistenceService);
  private readonly reload = inject(ReloadService);

  /** A last task that needs the session, started at logout. The reload waits briefly for it to finish. */
  farewell?: () => Promise<unknown> | undefined;

  /** Ends the session on this device, and starts the app anew. */
  logout(): void {
    const farewell = this.farewell?.();
    this.session.clearAuth();
    if (!farewell) return this.reload.loadRoot();
    void Promise.race([farewell, new Promise((resolve) => setTimeout(resolve, 2 * SECOND))]).finally(() => this.reload.loadRoot());
  }
}
