import { inject, Injectable } from '@angular/core';
import { LastLoginPersistenceService } from '@core/session/last-login-persistence.service';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { BehaviorSubject, Observable } from 'rxjs';
import { LoginLinkService } from '../login-link.service';
import { SigninStore } from '../signin-store';

export interface LoginEmailView {
  readonly email: string;
  readonly inProgress: boolean;
  /** Why the link could not be sent. */
  readonly error?: string;
}

export type LoginEmailEvent = { readonly type: 'SEND_LINK' | 'USE_PASSWORD' | 'REGISTER'; readonly email: string };

@Injectable()
export class LoginEmailViewModel {
  private readonly links = inject(LoginLinkService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);

  private readonly state = new BehaviorSubject<LoginEmailView>({
    email: this.store.currentUser.email ?? inject(LastLoginPersistenceService).email ?? '',
    inProgress: false,
  });
  readonly view: Observable<LoginEmailView> = this.state;

  handle({ type, email }: LoginEmailEvent): void {
    const { hyperlink } = this.store.currentUser;
    switch (type) {
      case 'SEND_LINK':
        this.state.next({ email, inProgress: true });
        this.links.send(email).subscribe((error) => this.state.next({ email, inProgress: false, error }));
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
