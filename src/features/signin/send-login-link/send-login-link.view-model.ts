import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi } from '@core/session/auth.api';
import { UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { combineLatest, map, Observable } from 'rxjs';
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

  private readonly state = new ViewState<{ readonly email: string; readonly pressed?: SendLoginLinkEvent['type'] }>({
    email: this.store.currentUser.email ?? '',
  });
  /** Shared by both buttons, so that neither can be pressed while the other sends. */
  private readonly sending = new UserAction();

  readonly view: Observable<SendLoginLinkView> = combineLatest([this.state, this.sending.state]).pipe(
    map(([{ email, pressed }, { inProgress, error }]) => ({ email, inProgress: inProgress ? pressed : undefined, error })),
  );

  handle({ type, email }: SendLoginLinkEvent): void {
    if (this.sending.inProgress) return;
    this.state.update({ email, pressed: type });
    switch (type) {
      case 'SEND_LINK':
        return this.sending.run(() => this.links.send(email));
      case 'CHANGE_PASSWORD':
        return this.sendPasswordReset(email);
    }
  }

  private sendPasswordReset(email: string): void {
    const hyperlink = this.store.currentUser.hyperlink?.token ?? null;
    this.sending.run(() => this.api.post(authApi.sendPasswordReset, { email, hyperlink }), {
      done: () => this.routes.gotoResendPasswordReset(email),
      refused: sendLinkErrorText,
    });
  }
}
