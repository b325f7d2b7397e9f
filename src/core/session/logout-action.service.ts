import { inject, Injectable } from '@angular/core';
import { FirebaseAuthService } from '../firebase/firebase-auth.service';
import { SECOND } from '../time/time-units';
import { AuthPersistenceService } from './auth-persistence.service';
import { ReloadService } from './reload.service';

@Injectable({ providedIn: 'root' })
export class LogoutActionService {
  private readonly session = inject(AuthPersistenceService);
  private readonly reload = inject(ReloadService);
  private readonly firebase = inject(FirebaseAuthService);

  /** Last tasks that need the session, started at logout. The reload waits briefly for them to finish. */
  readonly farewells: (() => Promise<unknown> | undefined)[] = [];

  /** Ends the session on this device, and starts the app anew, at `place` if given: the part of a URL after "#". */
  logout(place?: string): void {
    const leave = () => (place ? this.reload.replace(`${this.reload.baseUrl}#${place}`) : this.reload.loadRoot());
    const farewells = [...this.farewells.map((begin) => begin()), this.firebase.logout()].filter((it) => !!it);
    this.session.isLoggedOut = true;
    this.session.clearAuth();
    if (!farewells.length) return leave();
    void Promise.race([Promise.allSettled(farewells), new Promise((resolve) => setTimeout(resolve, 2 * SECOND))]).finally(leave);
  }
}
