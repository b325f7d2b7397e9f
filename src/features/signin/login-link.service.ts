import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi, SendLoginLinkReason, SendRegistrationLinkReason } from '@core/session/auth.api';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { map, Observable } from 'rxjs';
import { SigninStore } from './signin-store';

@Injectable({ providedIn: 'root' })
export class LoginLinkService {
  private readonly api = inject(HttpApiCallService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);

  /** Sends an e-mail with a login link, and opens the next screen. Emits once: undefined, or an error text. */
  send(email: string): Observable<string | undefined> {
    const { hyperlink } = this.store.currentUser;
    return this.api.post(authApi.sendLoginLink, { email, hyperlink: hyperlink?.token ?? null }).pipe(
      map((reply) => {
        if (reply.success) void this.routes.gotoResendLoginLink(email, hyperlink);
        // This account logs in with its password only.
        else if (reply.reason === SendLoginLinkReason.FORBIDDEN) void this.routes.gotoLoginPassword(email, hyperlink);
        else {
          this.store.forgetRefusedLink(reply.reason);
          return sendLinkErrorText(reply);
        }
        return undefined;
      }),
    );
  }
}

/** Why an e-mail could not be sent. */
export function sendLinkErrorText({ reason, message }: { readonly reason?: string; readonly message?: string }): string {
  switch (reason) {
    case SendLoginLinkReason.NOT_FOUND:
    case authApi.sendPasswordReset.reasonEnum.NOT_FOUND:
    case authApi.sendValidationEmail.reasonEnum.NOT_FOUND:
      return $localize`:@@signin_lib.send_magic_link.error.account_not_found:Account not found`;
    case SendLoginLinkReason.HYPERLINK_EXPIRED:
    case SendRegistrationLinkReason.HYPERLINK_EXPIRED:
      return $localize`:@@signin_lib.send_magic_link.error.hyperlink_expired:Hyperlink expired`;
    case SendLoginLinkReason.HYPERLINK_INVALID:
    case SendRegistrationLinkReason.HYPERLINK_INVALID:
      return $localize`:@@signin_lib.send_magic_link.error.hyperlink_invalid:Hyperlink invalid`;
    default:
      return message ?? $localize`:@@login_signin_lib.login_password.error.generic:An error occurred, please try again later.`;
  }
}
