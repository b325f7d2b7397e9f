/*
 * Drives the login with a password: it merges its own state with that of the running action into
 * one view, and answers the screen's events with requests or navigation. A successful login first
 * puts the login data to use and then redirects. A refused one gives an error text and, for an
 * unverified address, the offer to verify it. Login and verification share one action, so the
 * progress and errors of both show up in the same fields of the view.
 */
import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { loginRefusalWords } from '@core/requests/refusal';
import { authApi, LoginReason } from '@core/session/auth.api';
import { LastLoginPersistenceService } from '@core/session/last-login-persistence.service';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { injectScreen } from '@navigation/screens/inject-screen';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { combineLatest, map, type Observable } from 'rxjs';
import { LoginLinkService } from '../login-link.service';
import { SigninStore } from '../signin-store';

export interface LoginPasswordView extends ActionState {
  readonly email: string;
  /** The address of the last login on this device. */
  readonly lastEmail?: string;
  /** The link that the user came with is for this e-mail address only. */
  readonly isEmailFixed: boolean;
  /**
   * False if registration is switched off, and also while the store holds an added e-mail address.
   */
  readonly isRegisterShown: boolean;
  /** The address with which the user has just tried to log in, and which is not verified yet. */
  readonly unverified?: string;
}

export type LoginPasswordEvent =
  | { readonly type: 'LOGIN'; readonly email: string; readonly password: string }
  | { readonly type: 'FORGOT_PASSWORD' | 'VERIFY'; readonly email: string }
  | { readonly type: 'REGISTER' };

@Injectable()
export class LoginPasswordViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly links = inject(LoginLinkService);
  private readonly loginAction = inject(LoginActionService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);
  private readonly canRegister = inject(WhitelabelConfigService).canRegister;

  private readonly lastEmail = inject(LastLoginPersistenceService).lastLogin?.email;
  private readonly email = this.store.currentUser.email ?? this.lastEmail ?? '';
  /**
   * A missing parameter counts as false.
   */
  private readonly isEmailFixed = !!injectScreen().params.isEmailFixed;
  private readonly state = new ViewState<Pick<LoginPasswordView, 'unverified'>>({});
  private readonly loggingIn = new UserAction();

  /**
   * Emits as soon as both sources have a value, which the component's `requireSync` depends on.
   * The store is no source here, so a change of `addedEmail` shows only with the next emission of
   * one of the two.
   */
  readonly view: Observable<LoginPasswordView> = combineLatest([this.state, this.loggingIn.state]).pipe(
    map(([{ unverified }, loggingIn]) => ({
      email: this.email,
      lastEmail: this.lastEmail,
      isEmailFixed: this.isEmailFixed,
      isRegisterShown: this.canRegister && !this.store.addedEmail,
      unverified,
      ...loggingIn,
    })),
  );

  handle(event: LoginPasswordEvent): void {
    // Read anew for each event, since a refused login may have made the store drop the link in the
    // meantime.
    const { hyperlink } = this.store.currentUser;
    switch (event.type) {
      case 'LOGIN':
        this.login(event.email, event.password);
        return;
      case 'FORGOT_PASSWORD':
        // Requests no e-mail yet, but opens the screen for sending a login link, with the typed
        // address.
        void this.routes.gotoSendLoginLink(event.email, hyperlink);
        return;
      case 'VERIFY':
        return this.loggingIn.run(() => this.links.send(event.email, 'EMAIL_VALIDATION'));
      case 'REGISTER':
        // A fixed address is carried over to the registration. Otherwise `undefined` is passed, so
        // the registration does not take over an address from here.
        if (this.isEmailFixed) void this.routes.gotoRegisterFixedEmail(this.email, hyperlink);
        else void this.routes.gotoRegisterEmail(undefined, hyperlink);
        return;
    }
  }

  private login(email: string, password: string): void {
    // The token is null if the user came without a link.
    const request = {
      email,
      password,
      hyperlink: this.store.currentUser.hyperlink?.token ?? null,
      ...this.loginAction.client(),
    };
    this.state.update({ unverified: undefined });
    this.loggingIn.run(() => this.api.post(authApi.login, request), {
      // The redirect waits until the login data has been used, and goes where its result says.
      done: async (reply) => this.redirect.redirectAfterLogin(await this.loginAction.useLoginData(reply)),
      refused: (reply) => {
        this.store.forgetRefusedLink(reply.reason);
        // This is the address that was sent with the request, even if the field has been edited
        // since.
        if (reply.reason === LoginReason.NOT_VALIDATED) this.state.update({ unverified: email });
        return loginErrorText(reply);
      },
    });
  }
}

/**
 * Gives the words for a refused login. Reasons without a case of their own, and failures without
 * any reason, get the general words for refusals.
 */
export function loginErrorText(failure: { readonly reason?: LoginReason; readonly message?: string }): string {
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
      return loginRefusalWords(failure);
  }
}
