import { inject, Injectable } from '@angular/core';
import { invalidLink, linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi } from '@core/session/auth.api';
import { HomeLibRouteService } from '@navigation/screens/home-lib-route.service';
import { BehaviorSubject, Observable } from 'rxjs';
import { SigninStore } from '../signin-store';

export interface PasswordResetView {
  /** The address holds a link that sets a new password. */
  readonly isPossible: boolean;
  readonly inProgress: boolean;
  readonly error?: string;
}

export interface PasswordResetEvent {
  readonly type: 'CHANGE_PASSWORD';
  readonly password: string;
}

const UsePasswordResetReason = authApi.usePasswordReset.reasonEnum;

@Injectable()
export class PasswordResetViewModel {
  private readonly api = inject(HttpApiCallService);
  private readonly routes = inject(HomeLibRouteService);
  private readonly store = inject(SigninStore);

  private readonly hyperlink = this.store.currentUser.hyperlink;
  private readonly isPossible = this.hyperlink?.action.actionType === 'PASSWORD_RESET';
  private readonly state = new BehaviorSubject<PasswordResetView>({
    isPossible: this.isPossible,
    inProgress: false,
    error: this.isPossible ? undefined : invalidLink,
  });
  readonly view: Observable<PasswordResetView> = this.state;

  constructor() {
    this.store.removeInvalidHyperlink(); // it is for this screen alone, and a login that is handed a used link fails
  }

  handle({ type, password }: PasswordResetEvent): void {
    switch (type) {
      case 'CHANGE_PASSWORD':
        this.changePassword(password);
        return;
    }
  }

  private changePassword(password: string): void {
    this.update({ inProgress: true, error: undefined });
    this.api.post(authApi.usePasswordReset, { hyperlink: this.hyperlink?.token ?? '', password }).subscribe((reply) => {
      if (reply.success) void this.routes.gotoHyperlinkAction(reply.hyperlink);
      else this.update({ inProgress: false, error: errorText(reply) });
    });
  }

  private update(changes: Partial<PasswordResetView>): void {
    this.state.next({ ...this.state.value, ...changes });
  }
}

function errorText(failure: { readonly reason?: string; readonly message?: string }): string {
  return failure.reason === UsePasswordResetReason.INVALID_PASSWORD
    ? $localize`:@@login_signin_lib.register_password.error.password:The password is too short`
    : linkErrorText(failure);
}
