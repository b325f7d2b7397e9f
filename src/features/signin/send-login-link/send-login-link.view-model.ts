import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi } from '@core/session/auth.api';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { BehaviorSubject, Observable } from 'rxjs';
import { LoginLinkService, sendLinkErrorText } from '../login-link.service';
import { SigninStore } from '../signin-store';

export interface SendLoginLinkView {
  readonly email: string;
  /** What is being sent. */
  readonly inProgress?: SendLoginLinkEvent['type'];
  readonly error?: string;
}

export interface SendLoginLinkEvent {
  readonly type: 'SEND_LINK' | 'CHANGE_PASSWORD';
  readonly email: string;
}

@Injectable()
export class SendLoginLinkViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly links = inject(LoginLinkService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);

  private readonly state = new BehaviorSubject<SendLoginLinkView>({ email: this.store.currentUser.email ?? '' });
  readonly view: Observable<SendLoginLinkView> = this.state;

  handle({ type, email }: SendLoginLinkEvent): void {
    this.state.next({ email, inProgress: type });
    switch (type) {
      case 'SEND_LINK':
        this.links.send(email).subscribe((error) => this.state.next({ email, error }));
        return;
      case 'CHANGE_PASSWORD':
        this.sendPasswordReset(email);
        return;
    }
  }

  private sendPasswordReset(email: string): void {
    const hyperlink = this.store.currentUser.hyperlink?.token;
    this.api.post(authApi.sendPasswordReset, { email, hyperlink }).subscribe((reply) => {
      if (reply.success) void this.routes.gotoResendPasswordReset(email);
      else this.state.next({ email, error: sendLinkErrorText(reply) });
    });
  }
}
