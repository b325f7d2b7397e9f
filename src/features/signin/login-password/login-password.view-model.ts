import { inject, Injectable } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi, LoginReason } from '@core/session/auth.api';
import { LastLoginPersistenceService } from '@core/session/last-login-persistence.service';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { BehaviorSubject, Observable } from 'rxjs';
import { SigninStore } from '../signin-store';

export interface LoginPasswordView {
  readonly email: string;
  /** The link that the user came with is for this address only. */
  readonly isEmailFixed: boolean;
  readonly inProgress: boolean;
  readonly error?: string;
}

export type LoginPasswordEvent =
  | { readonly type: 'LOGIN'; readonly email: string; readonly password: string }
  | { readonly type: 'FORGOT_PASSWORD'; readonly email: string }
  | { readonly type: 'REGISTER' };

@Injectable()
export class LoginPasswordViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly loginAction = inject(LoginActionService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);

  private readonly state = new BehaviorSubject<LoginPasswordView>({
    email: this.store.currentUser.email ?? inject(LastLoginPersistenceService).email ?? '',
    isEmailFixed: !!inject(ActivatedRoute).snapshot.data['isEmailFixed'],
    inProgress: false,
  });
  readonly view: Observable<LoginPasswordView> = this.state;

  handle(event: LoginPasswordEvent): void {
    const { hyperlink } = this.store.currentUser;
    switch (event.type) {
      case 'LOGIN':
        this.login(event.email, event.password);
        return;
      case 'FORGOT_PASSWORD':
        void this.routes.gotoSendLoginLink(event.email, hyperlink);
        return;
      case 'REGISTER':
        if (this.state.value.isEmailFixed) void this.routes.gotoRegisterFixedEmail(this.state.value.email, hyperlink);
        else void this.routes.gotoRegisterEmail(undefined, hyperlink);
        return;
    }
  }

  private login(email: string, password: string): void {
    this.update({ inProgress: true, error: undefined });
    const request = {
      email,
      password,
      hyperlink: this.store.currentUser.hyperlink?.token,
      ...this.loginAction.client(),
    };
    this.api.post(authApi.login, request).subscribe((reply) => {
      if (reply.success) return this.redirect.redirectAfterLogin(this.loginAction.useLoginData(reply));
      this.store.forgetRefusedLink(reply.reason);
      this.update({ inProgress: false, error: errorText(reply) });
    });
  }

  private update(changes: Partial<LoginPasswordView>): void {
    this.state.next({ ...this.state.value, ...changes });
  }
}

function errorText(failure: { readonly reason?: LoginReason; readonly message?: string }): string {
  switch (failure.reason) {
    case LoginReason.INVALID_EMAIL:
      return $localize`:@@login_signin_lib.login_password.error.email:Email is invalid (this should never happen)`;
    case LoginReason.INVALID_PASSWORD:
      return $localize`:@@login_signin_lib.login_password.error.password:Email address or password is incorrect`;
    case LoginReason.NOT_VALIDATED:
      return $localize`:@@login_signin_lib.login_password.error.not_validated:Please verify your email first before login`;
    case LoginReason.NO_ACCOUNT:
      return $localize`:@@login_signin_lib.login_password.error.no_account:There is no account for this email address, please register first`;
    case LoginReason.RATE_LIMIT_EXCEEDED:
      return $localize`:@@login_signin_lib.login_password.error.rate_limit:Too many unsuccessful login attempts, try again later`;
    default:
      return linkErrorText(failure);
  }
}
