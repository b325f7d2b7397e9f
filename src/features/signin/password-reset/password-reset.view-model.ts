import { inject, Injectable } from '@angular/core';
import { decodeHyperlink } from '@core/hyperlinks/hyperlink.api';
import { LocaleService } from '@core/locale/locale.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { ReasonOf } from '@core/requests/reason-enum';
import { authApi } from '@core/session/auth.api';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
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
  private readonly locale = inject(LocaleService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);

  private readonly hyperlink = this.store.currentUser.hyperlink;
  private readonly isPossible = this.hyperlink?.action.actionType === 'PASSWORD_RESET';
  private readonly state = new BehaviorSubject<PasswordResetView>({
    isPossible: this.isPossible,
    inProgress: false,
    error: this.isPossible ? undefined : errorText(UsePasswordResetReason.HYPERLINK_INVALID),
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
      if (reply.success) void this.routes.gotoHyperlink(this.locale.locale, decodeHyperlink(reply.hyperlink));
      else this.update({ inProgress: false, error: reply.reason ? errorText(reply.reason) : reply.message });
    });
  }

  private update(changes: Partial<PasswordResetView>): void {
    this.state.next({ ...this.state.value, ...changes });
  }
}

function errorText(reason: ReasonOf<typeof UsePasswordResetReason>): string {
  switch (reason) {
    case UsePasswordResetReason.HYPERLINK_EXPIRED:
      return $localize`:@@login_signin_lib.login_password.error.hyperlink.expired:Link expired.`;
    case UsePasswordResetReason.HYPERLINK_INVALID:
      return $localize`:@@login_signin_lib.login_password.error.hyperlink.invalid:Link invalid.`;
    case UsePasswordResetReason.INVALID_PASSWORD:
      return $localize`:@@login_signin_lib.register_password.error.password:The password is too short`;
    default:
      return $localize`:@@login_signin_lib.login_password.error.generic:An error occurred, please try again later.`;
  }
}
