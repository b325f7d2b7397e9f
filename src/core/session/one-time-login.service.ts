import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ExpiredLinkError, linkError } from '../hyperlinks/hyperlink-error';
import { LocaleSwitchService } from '../locale/locale-switch.service';
import { Locale } from '../locale/locale.api';
import { LocaleService } from '../locale/locale.service';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { refusalWords } from '../requests/refusal';
import { AuthPersistenceService } from './auth-persistence.service';
import { AuthScope } from './claims.api';
import { AccountJwt, makeJwt } from './jwt';
import { LastLoginPersistenceService } from './last-login-persistence.service';
import { LoginActionService } from './login-action.service';
import { LoginVia } from './login-via.api';
import { oneTimeLoginApi } from './one-time-login.api';

/** Logs in with the one-time password of an older e-mail. */
@Injectable({ providedIn: 'root' })
export class OneTimeLoginService {
  private readonly api = inject(HttpApiCallService);
  private readonly session = inject(AuthPersistenceService);
  private readonly lastLogin = inject(LastLoginPersistenceService);
  private readonly locale = inject(LocaleService);
  private readonly localeSwitch = inject(LocaleSwitchService);
  private readonly loginAction = inject(LoginActionService);

  /** A login that the account has here already is kept. Rejects with a `UserError`. */
  async login(accountId: string, otp: string, locale = this.locale.isDefault ? undefined : this.locale.locale): Promise<void> {
    if (!this.isLoggedIn(accountId)) this.loginAction.checkStorage();
    const request = { accountId, otp, locale: Locale.toOptionalJson(locale) ?? null };
    const reply = await firstValueFrom(this.api.post(oneTimeLoginApi.use, request));
    if (!reply.success) throw reply.reason ? new ExpiredLinkError(refusalWords(reply)) : linkError(reply);
    if (!this.isLoggedIn(accountId)) {
      this.loginAction.store(reply.jwt);
      this.lastLogin.setLogin(makeJwt(reply.jwt).decoded.email ?? '', LoginVia.fromJson(reply.loginVia));
    }
    this.localeSwitch.saveForNextLoad(Locale.fromJson(reply.locale));
    await this.loginAction.useFirebaseToken(reply.firebaseToken);
  }

  isLoggedIn(accountId: string): boolean {
    const jwt = this.session.getAuth();
    return jwt instanceof AccountJwt && jwt.accountId === accountId && jwt.hasScope(AuthScope.LOGIN);
  }
}
