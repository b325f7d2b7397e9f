/*
 * Decides what a user sees and can do after opening a link that no longer works. The link's type
 * comes from the route and its address from the store, both read once on creation. The view joins
 * these with the account information, the current login and the state of sending; the events
 * either send a new link or navigate. Navigation to the login and registration screens passes on
 * the stored hyperlink, so that what it stands for is not lost on the way.
 */
import { inject, Injectable } from '@angular/core';
import type { SigninAction } from '@core/hyperlinks/hyperlink.api';
import { LoginService } from '@core/session/login.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { LoginDependentHomeRouteService } from '@navigation/guards/login-dependent-home-route.service';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { EndedSessionService } from '@navigation/startup/ended-session.service';
import { combineLatest, map, type Observable } from 'rxjs';
import { LoginLinkService } from '../login-link.service';
import { SigninStore } from '../signin-store';

export interface ExpiredLinkView extends ActionState {
  readonly email: string;
  /** The link has done its work: its owner is logged in. */
  readonly isLoggedIn: boolean;
  /** False if the link was to make an account, and nobody has used it in time. */
  readonly isRegistered: boolean;
  /**
   * Also false for a password reset, whatever the account has, since its user has just asked to
   * replace the password.
   */
  readonly isPasswordEnabled: boolean;
}

export interface ExpiredLinkEvent {
  /** `LOG_IN`: with another address, which the user's account has. */
  readonly type: 'SEND' | 'USE_PASSWORD' | 'REGISTER' | 'LOG_IN' | 'GO_HOME';
}

/**
 * Turns the free text of the route parameter into one of three known types: EMAIL_VALIDATION and
 * PASSWORD_RESET are kept, while a missing or unknown value becomes LOGIN.
 */
const typeOf = ({ actionType }: { readonly actionType?: string }): SigninAction['actionType'] =>
  (['EMAIL_VALIDATION', 'PASSWORD_RESET'] as const).find((it) => it === actionType) ?? 'LOGIN';

@Injectable()
export class ExpiredLinkViewModel {
  private readonly home = inject(LoginDependentHomeRouteService);
  private readonly links = inject(LoginLinkService);
  private readonly login = inject(LoginService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly screens = inject(HomeLibRouteService);
  private readonly store = inject(SigninStore);

  private readonly email = this.store.currentUser.email ?? '';
  private readonly actionType = typeOf(injectScreen().params);
  private readonly sending = new UserAction();

  /**
   * The link counts as having done its work only if the session has not ended, the link is not a
   * password reset, the login is full and its address equals that of the link. The login is read
   * inside the map, so a change to it shows up only when one of the three sources emits. While
   * account information is missing, isRegistered is true and isPasswordEnabled false: the user is
   * taken for registered but is not yet offered a password.
   */
  readonly view: Observable<ExpiredLinkView> = combineLatest([
    this.sending.state,
    this.store.authInfo,
    inject(EndedSessionService).hasEnded,
  ]).pipe(
    map(([sending, info, hasEnded]) => ({
      ...sending,
      email: this.email,
      isLoggedIn: !hasEnded && this.actionType !== 'PASSWORD_RESET' && this.login.isLoginFull() && this.login.email() === this.email,
      isRegistered: info?.isRegistered ?? true,
      isPasswordEnabled: this.actionType !== 'PASSWORD_RESET' && !!info?.isRegistered && info.isPasswordEnabled,
    })),
  );

  handle({ type }: ExpiredLinkEvent): void {
    const { hyperlink } = this.store.currentUser;
    switch (type) {
      case 'SEND':
        // Passing the type on makes the new e-mail match the old one: an expired EMAIL_VALIDATION
        // link leads to email-validation/send, not to a login link.
        return this.sending.run(() => this.links.send(this.email, this.actionType));
      case 'USE_PASSWORD':
        return void this.routes.gotoLoginPassword(this.email, hyperlink);
      case 'REGISTER':
        return void this.routes.gotoRegisterEmail(this.email, hyperlink);
      case 'LOG_IN':
        return void this.routes.gotoLoginEmail(undefined, hyperlink);
      case 'GO_HOME':
        // A stored hyperlink takes precedence: its action is opened by token, and the home screen
        // is used only without one.
        return void (hyperlink ? this.screens.gotoHyperlinkAction(hyperlink.token) : this.home.goHome());
    }
  }
}
