import { inject, Injectable } from '@angular/core';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { BehaviorSubject, combineLatest, firstValueFrom, map, Observable } from 'rxjs';
import { AccountLoginService } from '../account-login.service';
import { SigninStore } from '../signin-store';

export interface RegisterEmailView {
  readonly email: string;
  /** The address has an account, so the user logs in instead. */
  readonly isRegistered: boolean;
  readonly buttonLabel: string;
  readonly inProgress: boolean;
  readonly error?: string;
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

  private readonly state = new BehaviorSubject<Omit<RegisterEmailView, 'buttonLabel' | 'isRegistered'>>({
    email: this.store.currentUser.email ?? '',
    inProgress: false,
  });
  readonly view: Observable<RegisterEmailView> = combineLatest([this.state, this.store.authInfo]).pipe(
    map(([state, info]) => ({ ...state, isRegistered: !!info?.isRegistered, buttonLabel: this.accountLogin.buttonLabel(info) })),
  );

  handle({ type, email }: RegisterEmailEvent): void {
    switch (type) {
      case 'CONTINUE':
        void this.goOn(email);
        return;
    }
  }

  private async goOn(email: string): Promise<void> {
    this.state.next({ email, inProgress: true });
    const info = await firstValueFrom(this.store.authInfo);
    const error = info?.isRegistered ? await this.accountLogin.login(email, info) : await this.register(email);
    this.state.next({ email, inProgress: false, error });
  }

  private async register(email: string): Promise<undefined> {
    this.store.updateUser({ email });
    await this.routes.gotoRegisterPassword(this.store.currentUser.hyperlink);
  }
}
