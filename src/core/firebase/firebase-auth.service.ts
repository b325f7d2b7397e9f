import { inject, Injectable } from '@angular/core';
import { FirebaseConfigService } from '../config/firebase-config.service';
import { AuthPersistenceService } from '../session/auth-persistence.service';

/** The user's login at Firebase, which its storage demands. Does nothing where the page names no project. */
@Injectable({ providedIn: 'root' })
export class FirebaseAuthService {
  private readonly project = inject(FirebaseConfigService).config;
  private readonly session = inject(AuthPersistenceService);

  /** Takes the `firebaseToken` of a login reply, after the session has been stored. */
  async login(token: string): Promise<void> {
    if (!this.project) return;
    const { logIn } = await import('./firebase-login');
    await logIn(this.project, token, this.session.getAuth());
  }

  /** Undefined where there is nothing to wait for. */
  logout(): Promise<void> | undefined {
    const { project } = this;
    const jwt = this.session.getAuth();
    return project && import('./firebase-login').then(({ logOut }) => logOut(project, jwt));
  }
}
