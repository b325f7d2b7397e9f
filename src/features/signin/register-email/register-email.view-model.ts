/*
 * Takes an e-mail address and sends its owner on: to a login when the store's account info says
 * that it is registered, otherwise to the screen that sets a password. `view` merges the address,
 * the state of the running action and the account info, so the button label and the destination
 * follow the same `authInfo`. Whoever sends CONTINUE must have had the store look the address up
 * before.
 */
import { inject, Injectable } from '@angular/core';
import { type ActionState, type Outcome, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { combineLatest, firstValueFrom, map, type Observable } from 'rxjs';
import { AccountLoginService } from '../account-login.service';
import { SigninStore } from '../signin-store';

export interface RegisterEmailView extends ActionState {
  readonly email: string;
  /** The address that the user was invited with. */
  readonly invitedEmail?: string;
  /** The e-mail address has an account, so the user logs in instead. */
  readonly isRegistered: boolean;
  readonly buttonLabel: string;
}

export interface RegisterEmailEvent {
  readonly type: 'CONTINUE';
  readonly email: string;
}

@Injectable()
export class RegisterEmailViewModel {
  private readonly accountLogin = inject(AccountLoginService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);

  /**
   * An address already given in this sign-in wins over the invited one; `??` moves on only for
   * null and undefined.
   */
  private readonly state = new ViewState({ email: this.store.currentUser.email ?? this.store.invitedEmail ?? '' });
  private readonly goingOn = new UserAction();

  readonly view: Observable<RegisterEmailView> = combineLatest([this.state, this.goingOn.state, this.store.authInfo]).pipe(
    map(([state, goingOn, info]) => ({
      ...state,
      ...goingOn,
      invitedEmail: this.store.invitedEmail,
      isRegistered: !!info?.isRegistered,
      buttonLabel: this.accountLogin.buttonLabel(info),
    })),
  );

  handle({ type, email }: RegisterEmailEvent): void {
    switch (type) {
      case 'CONTINUE':
        this.goingOn.run(() => this.goOn(email));
        return;
    }
  }

  private async goOn(email: string): Promise<Outcome> {
    // Done before any waiting, so that the view still shows this address when the action fails.
    this.state.update({ email });
    // Takes the first value and stops listening, so info that arrives later does not change a
    // decision under way. Missing info counts as not registered and leads to sign-up.
    const info = await firstValueFrom(this.store.authInfo);
    return info?.isRegistered ? this.accountLogin.login(email, info) : this.register(email);
  }

  private async register(email: string): Promise<undefined> {
    // Stored before navigating, because the password screen reads its start address from the store
    // when it is created.
    this.store.updateUser({ email });
    await this.routes.gotoRegisterPassword(this.store.currentUser.hyperlink);
  }
}
