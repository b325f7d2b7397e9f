/*
 * Sends a login link to the entered address, or leads on to the password or registration screen.
 * The store and the last login provide the starting address, SEND_LINK replaces it, and the view
 * combines it with the progress and error of sending. Navigation takes the current hyperlink
 * along, so it is still known on the next screen.
 */
import { inject, Injectable } from '@angular/core';
import { LastLoginPersistenceService } from '@core/session/last-login-persistence.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { combineLatest, map, type Observable } from 'rxjs';
import { LoginLinkService } from '../login-link.service';
import { SigninStore } from '../signin-store';

export interface LoginEmailView extends ActionState {
  readonly email: string;
  /** The address of the last login on this device. */
  readonly lastEmail?: string;
  /** The address that is added to the user's account after the login. */
  readonly addedEmail?: string;
  /**
   * Becomes true only after a failed attempt, so registration is not offered up front.
   */
  readonly isRegisterShown: boolean;
}

export type LoginEmailEvent = { readonly type: 'SEND_LINK' | 'USE_PASSWORD' | 'REGISTER'; readonly email: string };

@Injectable()
export class LoginEmailViewModel {
  private readonly links = inject(LoginLinkService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);
  private readonly canRegister = inject(WhitelabelConfigService).canRegister;

  private readonly addedEmail = this.store.addedEmail;
  private readonly lastEmail = inject(LastLoginPersistenceService).lastLogin?.email;
  /**
   * The address already entered in this sign-in wins over that of the last login. Relies on
   * lastEmail, so that field has to be initialized first.
   */
  private readonly state = new ViewState({ email: this.store.currentUser.email ?? this.lastEmail ?? '' });
  private readonly sending = new UserAction();

  /**
   * Registration needs three things: the whitelabel configuration permits it, no address is being
   * added, and the last attempt ended in an error. Without the second condition, someone adding an
   * address could end up with a second account.
   */
  readonly view: Observable<LoginEmailView> = combineLatest([this.state, this.sending.state]).pipe(
    map(([state, sending]) => ({
      ...state,
      ...sending,
      lastEmail: this.lastEmail,
      addedEmail: this.addedEmail,
      isRegisterShown: this.canRegister && !this.addedEmail && !!sending.error,
    })),
  );

  handle({ type, email }: LoginEmailEvent): void {
    const { hyperlink } = this.store.currentUser;
    switch (type) {
      case 'SEND_LINK':
        // Keeps the submitted address in the view, so it is still there beside an error.
        this.state.update({ email });
        this.sending.run(() => this.links.send(email));
        return;
      case 'USE_PASSWORD':
        void this.routes.gotoLoginPassword(email, hyperlink);
        return;
      case 'REGISTER':
        void this.routes.gotoRegisterEmail(email, hyperlink);
        return;
    }
  }
}
