/*
 * Sets a new password with the link that the user came with, and then takes the user on. The link
 * moves from the store into this object at construction, which works from its own copy afterwards.
 * A reply with login data logs in and redirects, while one with another link opens that link. An
 * expired link leads to a screen of its own, whether the clock shows it at the start or the
 * backend says so later. Refusals give an error text.
 */
import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { Once } from '@core/requests/once';
import { invalidLink, type Refusal, refusalWords } from '@core/requests/refusal';
import { authApi, LoginReason } from '@core/session/auth.api';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { LoginActionService } from '@core/session/login-action.service';
import { DAY } from '@core/time/time-units';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { map, type Observable } from 'rxjs';
import { SigninStore } from '../signin-store';

export interface PasswordResetView extends ActionState {
  /** The URL holds a link that sets a new password. */
  readonly isPossible: boolean;
  /** Whose password it is. */
  readonly email: string;
}

export interface PasswordResetEvent {
  readonly type: 'CHANGE_PASSWORD';
  readonly password: string;
}

const UsePasswordResetReason = authApi.usePasswordReset.reasonEnum;

@Injectable()
export class PasswordResetViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly loginAction = inject(LoginActionService);
  private readonly redirect = inject(LoginActionRedirectService);
  private readonly routes = inject(HomeLibRouteService);
  private readonly signin = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);
  private readonly once = new Once();

  /**
   * Field initializers run before the constructor body, so the link is read here before it is
   * removed from the store there.
   */
  private readonly hyperlink = this.store.currentUser.hyperlink;
  /**
   * Stays undefined for a link of another type, which makes the view say that the link is invalid.
   */
  private readonly email = this.hyperlink?.action.actionType === 'PASSWORD_RESET' ? this.hyperlink.action.email : undefined;
  private readonly changing = new UserAction();

  readonly view: Observable<PasswordResetView> = this.changing.state.pipe(
    map((changing) =>
      this.email
        ? { isPossible: true, email: this.email, ...changing }
        : { isPossible: false, email: '', inProgress: false, error: invalidLink },
    ),
  );

  constructor() {
    this.store.removeInvalidHyperlink(); // the link is only for this screen, and a login with a used link fails
    // Without a link or an expiry the time is infinite, and nothing is offered. A link that
    // expired an hour ago still has 23 hours until `expires + DAY` and is left to the backend; for
    // one of a week ago that moment passed six days ago.
    const { expires = Infinity } = this.hyperlink ?? {};
    // Only the backend knows whether the link still works. By a day, though, no device's clock is wrong.
    if (expires + DAY < Date.now()) this.offerNewLink();
  }

  handle({ type, password }: PasswordResetEvent): void {
    switch (type) {
      case 'CHANGE_PASSWORD':
        this.changePassword(password);
        return;
    }
  }

  private changePassword(password: string): void {
    const request = { hyperlink: this.hyperlink?.token ?? '', password };
    // The last argument leads to `logIn`, which finds out after a lost answer whether the new
    // password is in force.
    this.changing.run(() => this.once.post(password, authApi.usePasswordReset, request, () => () => this.logIn(password)), {
      // The reply has one of two shapes, told apart by `jwt`: login data, or a link that still has
      // to be opened.
      done: async (reply) =>
        'jwt' in reply
          ? this.redirect.redirectAfterLogin(await this.loginAction.useLoginData(reply))
          : this.routes.gotoHyperlinkAction(reply.hyperlink),
      refused: (reply) => {
        // Starts the navigation, and the error text is returned all the same.
        if (reply.reason === UsePasswordResetReason.HYPERLINK_EXPIRED) this.offerNewLink();
        return errorText(reply);
      },
    });
  }

  /** After a lost answer, which had the link to log in: the password does so too, if it is in force. */
  private logIn(password: string) {
    // Gives three answers: the login data if the password works, null if it is refused as wrong
    // and so not in force, and undefined for other refusals, which do not settle the question. No
    // link is sent along, because the one at hand is for the reset.
    return this.api
      .post(authApi.login, { email: this.email ?? '', password, hyperlink: null, ...this.loginAction.client() })
      .pipe(map((reply) => (reply.success ? reply : reply.reason === LoginReason.INVALID_PASSWORD ? null : undefined)));
  }

  private offerNewLink(): void {
    const { action } = this.hyperlink ?? {};
    // Does nothing without a link or with one of another type, so an old login link does not lead
    // to the screen for expired links.
    if (action?.actionType === 'PASSWORD_RESET') void this.signin.gotoExpiredLink(action);
  }
}

/**
 * Here INVALID_PASSWORD is about the new password being too short, unlike the reason of the same
 * name for a login, which is about a wrong one.
 */
function errorText(failure: Refusal): string {
  return failure.reason === UsePasswordResetReason.INVALID_PASSWORD
    ? $localize`:@@login_signin_lib.register_password.error.password:The password is too short`
    : refusalWords(failure);
}
