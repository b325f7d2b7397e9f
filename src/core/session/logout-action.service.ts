import { inject, Injectable } from '@angular/core';
import { AuthPersistenceService } from './auth-persistence.service';
import { ReloadService } from './reload.service';

@Injectable({ providedIn: 'root' })
export class LogoutActionService {
  private readonly session = inject(AuthPersistenceService);
  private readonly reload = inject(ReloadService);

  /** Ends the session on this device, and starts the app anew. */
  logout(): void {
    this.session.clearAuth();
    this.reload.loadRoot();
  }
}
