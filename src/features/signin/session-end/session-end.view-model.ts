import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { authApi } from '@core/session/auth.api';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { LogoutActionService } from '@core/session/logout-action.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { LogoutGuardService } from '@navigation/history/logout-guard.service';
import { combineLatest, map, type Observable } from 'rxjs';
import { sendLinkErrorText } from '../login-link.service';
import { loginErrorText } from '../login-password/login-password.view-model';

export interface SessionEndView extends ActionState {
  /** Absent for a visitor without an account, who has come by a link. */
  readonly email?: string;
  readonly isLinkSent: boolean;
}

export type SessionEndEvent =
  { readonly type: 'LOG_IN'; readonly password: string } | { readonly type: 'SEND_LINK' } | { readonly type: 'LOG_OUT' };

@Injectable()
export class SessionEndViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly loginAction = inject(LoginActionService);
  private readonly logout = inject(LogoutActionService);
  private readonly logoutGuard = inject(LogoutGuardService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly session = inject(AuthPersistenceService);

  private readonly email = this.session.getEmail();
  private readonly action = new UserAction();
  private readonly state = new ViewState({ isLinkSent: false });
  readonly view: Observable<SessionEndView> = combineLatest([this.action.state, this.state]).pipe(
    map(([action, state]) => ({ ...action, ...state, email: this.email })),
  );

  handle(event: SessionEndEvent): void {
    switch (event.type) {
      case 'LOG_IN':
        return this.logIn(event.password);
      case 'SEND_LINK':
        return this.sendLink();
      case 'LOG_OUT':
        void this.logoutGuard.mayLogOut().then((may) => may && this.logout.logout());
        return;
    }
  }

  /** Both calls go without the token that the backend has refused. */
  private logIn(password: string): void {
    const request = { email: this.email!, password, hyperlink: null, ...this.loginAction.client() };
    this.action.run(() => this.api.post({ ...authApi.login, skipAuthorization: true }, request), {
      done: async (reply) => {
        const user = this.session.getAuth()?.user;
        await this.loginAction.useLoginData(reply);
        // Who had only given an e-mail address has an account now, which the page does not know.
        if (this.session.getAuth()?.user !== user) this.redirect.redirectAfterLogin();
      },
      refused: loginErrorText,
    });
  }

  private sendLink(): void {
    const request = { email: this.email!, hyperlink: null };
    this.action.run(() => this.api.post({ ...authApi.sendLoginLink, skipAuthorization: true }, request), {
      done: () => this.state.update({ isLinkSent: true }),
      refused: sendLinkErrorText,
    });
  }
}
