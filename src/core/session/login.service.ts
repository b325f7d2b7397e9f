import { inject, Injectable } from '@angular/core';
import { ConfigService } from '../config/config.service';
import { log } from '../log/logger';
import { AuthPersistenceService } from './auth-persistence.service';
import { AuthScope } from './claims.api';
import type { Jwt } from './jwt';

/** Who uses the app, and what the session allows; always read from the current token. */
@Injectable({ providedIn: 'root' })
export class LoginService {
  private readonly auth = inject(AuthPersistenceService);
  private readonly config = inject(ConfigService);

  constructor() {
    if (this.jwt) log.debug('logged in as', this.accountId());
    else log.debug('not logged in');
  }

  get jwt(): Jwt | undefined {
    return this.auth.getAuth();
  }

  email(): string | undefined {
    return this.auth.getEmail();
  }

  hasEmail(): boolean {
    return !!this.email();
  }

  accountId(): string | undefined {
    const { jwt } = this;
    if (!jwt) log.error('accessing account ID while not logged in');
    return jwt && 'accountId' in jwt ? jwt.accountId : undefined;
  }

  profileId(): string | undefined {
    const { jwt } = this;
    if (!jwt) log.error('accessing profile ID while not logged in');
    return jwt && 'profileId' in jwt ? jwt.profileId : undefined;
  }

  isLoggedIn(): boolean {
    return this.hasSome(AuthScope.LOGIN);
  }

  /** False after a login with a one-time password. */
  isLoginFull(): boolean {
    return this.hasSome(AuthScope.LOGIN_PASSWORD, AuthScope.LOGIN_OAUTH, AuthScope.LOGIN_LINK);
  }

  isAdmin(): boolean {
    return this.jwt?.isAdmin ?? false;
  }

  /** Whether the developers' tools are there. */
  isDeveloper(): boolean {
    return this.config.isDebug || this.isAdmin();
  }

  canSeeAnyEvent(): boolean {
    return this.hasSome(AuthScope.LOGIN, AuthScope.EVENT);
  }

  /** Whether the user may see an organisation's screens. If not, a link to one leads to the login first. */
  isAuthorized(): boolean {
    return this.hasSome(AuthScope.LOGIN, AuthScope.ORG_ANON);
  }

  private hasSome(...scopes: readonly AuthScope[]): boolean {
    const { jwt } = this;
    return !!jwt && scopes.some((scope) => jwt.hasScope(scope));
  }
}
