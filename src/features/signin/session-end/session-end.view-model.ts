import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { authApi } from '@core/session/auth.api';
import { makeJwt } from '@core/session/jwt';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { LogoutActionService } from '@core/session/logout-action.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { OpenedPlaceService } from '@navigation/guards/opened-place.service';
import { LogoutGuardService } from '@navigation/history/logout-guard.service';
import { combineLatest, map, type Observable } from 'rxjs';
import { sendLinkErrorText } from '../login-link.service';
import { loginErrorText } from '../login-password/login-password.view-model';

export interface SessionEndView extends ActionState {
  /** As this device knows it: the account may have another one since. Absent for a visitor without an account, who has come by a link. */
  readonly email?: string;
  readonly isLinkSent: boolean;
  /** What the user has opened, who may be somebody else. */
  readonly opened?: 'LINK' | 'SHOP';
}

export type SessionEndEvent =
  | { readonly type: 'LOG_IN'; readonly email: string; readonly password: string }
  | { readonly type: 'SEND_LINK'; readonly email: string }
  | { readonly type: 'EDIT_EMAIL' | 'LOG_OUT' };

const othersAccount = $localize`:@@login_signin_lib.session_end.other_account:This address belongs to another account. To use that one, log out first.`;

@Injectable()
export class SessionEndViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly loginAction = inject(LoginActionService);
  private readonly logout = inject(LogoutActionService);
  private readonly logoutGuard = inject(LogoutGuardService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly session = inject(AuthPersistenceService);

  private readonly email = this.session.getEmail();
  private readonly opened = inject(OpenedPlaceService);
  /** The link may lead on behind the dialog. */
  private readonly placeBefore = this.opened.forNextUser;
  private readonly action = new UserAction();
  private readonly state = new ViewState({ isLinkSent: false });
  readonly view: Observable<SessionEndView> = combineLatest([this.action.state, this.state]).pipe(
    map(([action, state]) => ({
      ...action,
      ...state,
      email: this.email,
      opened: this.opened.link ? 'LINK' : this.place?.startsWith('/ngx-shop') ? 'SHOP' : undefined,
    })),
  );

  /** At the start, the dialog may open before the page. */
  private get place(): string | undefined {
    return this.placeBefore ?? this.opened.forNextUser;
  }

  handle(event: SessionEndEvent): void {
    switch (event.type) {
      case 'LOG_IN':
        return this.logIn(event);
      case 'SEND_LINK':
        return this.sendLink(event.email);
      case 'EDIT_EMAIL':
        return this.state.update({ isLinkSent: false });
      case 'LOG_OUT':
        void this.logoutGuard.mayLogOut(this.place).then((may) => may && this.logout.logout(this.place));
        return;
    }
  }

  /** Both calls go without the token that the backend has refused. */
  private logIn({ email, password }: { readonly email: string; readonly password: string }): void {
    const request = { email, password, hyperlink: null, ...this.loginAction.client() };
    const login = this.api
      .post({ ...authApi.login, skipAuthorization: true }, request)
      .pipe(map((reply) => (reply.success && this.isOthers(reply.jwt) ? othersAccount : reply)));
    this.action.run(() => login, {
      done: async (reply) => {
        const user = this.session.getAuth()?.user;
        await this.loginAction.useLoginData(reply);
        // Who had only given an e-mail address has an account now, which the page does not know.
        if (this.session.getAuth()?.user !== user) this.redirect.redirectAfterLogin();
      },
      refused: loginErrorText,
    });
  }

  /** The page would still have what the user of the ended session sees and has typed. */
  private isOthers(jwt: string): boolean {
    const before = this.session.getAuth();
    return !!before?.user && !!before.decoded.accountId && makeJwt(jwt).user !== before.user;
  }

  private sendLink(email: string): void {
    const request = { email, hyperlink: null };
    this.state.update({ isLinkSent: false });
    this.action.run(() => this.api.post({ ...authApi.sendLoginLink, skipAuthorization: true }, request), {
      done: () => this.state.update({ isLinkSent: true }),
      refused: sendLinkErrorText,
    });
  }
}
