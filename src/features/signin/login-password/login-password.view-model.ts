import { inject, Injectable } from '@angular/core';
import { LocaleSwitchService } from '@core/locale/locale-switch.service';
import { LocaleService } from '@core/locale/locale.service';
import { Locale } from '@core/locale/locale.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { authApi, LoginReason, LoginData } from '@core/session/auth.api';
import { LastLoginPersistenceService } from '@core/session/last-login-persistence.service';
import { LoginVia } from '@core/session/login-via.api';
import { ReloadService } from '@core/session/reload.service';
import { UIRouter } from '@uirouter/angular';
import { BehaviorSubject, Observable } from 'rxjs';
import { startState } from '../../home/home.states';

export interface LoginPasswordView {
  readonly email: string;
  readonly inProgress: boolean;
  readonly error?: string;
}

export type LoginPasswordEvent = { readonly type: 'LOGIN'; readonly email: string; readonly password: string } | { readonly type: 'BACK' };

@Injectable()
export class LoginPasswordViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly locale = inject(LocaleService);
  private readonly localeSwitch = inject(LocaleSwitchService);
  private readonly session = inject(AuthPersistenceService);
  private readonly lastLogin = inject(LastLoginPersistenceService);
  private readonly reload = inject(ReloadService);
  private readonly stateRouter = inject(UIRouter);

  private readonly state = new BehaviorSubject<LoginPasswordView>({ email: this.lastLogin.email ?? '', inProgress: false });
  readonly view: Observable<LoginPasswordView> = this.state;

  handle(event: LoginPasswordEvent): void {
    switch (event.type) {
      case 'LOGIN':
        this.login(event.email, event.password);
        return;
      case 'BACK':
        void startState.instance().go(this.stateRouter);
        return;
    }
  }

  private login(email: string, password: string): void {
    this.state.next({ email, inProgress: true });
    const { timeZone: timezone } = Intl.DateTimeFormat().resolvedOptions();
    this.api.post(authApi.login, { email, password, locale: Locale.toJson(this.locale.locale), timezone }).subscribe((reply) => {
      if (reply.success) this.enter(reply);
      else this.state.next({ email, inProgress: false, error: reply.reason ? errorText(reply.reason) : reply.message });
    });
  }

  private enter(reply: LoginData): void {
    this.session.setAuthStr(reply.jwt);
    this.lastLogin.setLogin(reply.email, LoginVia.fromJson(reply.loginVia));
    this.localeSwitch.saveForNextLoad(Locale.fromJson(reply.locale));
    this.reload.loadRoot();
  }
}

function errorText(reason: LoginReason): string {
  switch (reason) {
    case LoginReason.INVALID_PASSWORD:
      return $localize`:@@login_signin_lib.login_password.error.password:Email address or password is incorrect`;
    case LoginReason.NOT_VALIDATED:
      return $localize`:@@login_signin_lib.login_password.error.not_validated:Please verify your email first before login`;
    case LoginReason.NO_ACCOUNT:
      return $localize`:@@login_signin_lib.login_password.error.no_account:There is no account for this email address, please register first`;
    case LoginReason.RATE_LIMIT_EXCEEDED:
      return $localize`:@@login_signin_lib.login_password.error.rate_limit:Too many unsuccessful login attempts, try again later`;
    default:
      return $localize`:@@login_signin_lib.login_password.error.generic:An error occurred, please try again later.`;
  }
}
