/*
 * Posts one of three requests for an e-mail and turns the reply into an outcome for the caller: a
 * navigation to run, or words to show. The action type chooses the endpoint and the screen that
 * follows, while the refusals of all three take the same path. The link that the user came with is
 * read from the shared sign-in store, and its token goes along with the request.
 */
import { inject, Injectable } from '@angular/core';
import type { SigninAction } from '@core/hyperlinks/hyperlink.api';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi, SendLoginLinkReason, SendRegistrationLinkReason } from '@core/session/auth.api';
import { inWords, type Outcome } from '@core/view-model/user-action';
import { LoginSigninLibRouteService } from '@navigation/signin/login-signin-lib-route.service';
import { map, type Observable } from 'rxjs';
import { SigninStore } from './signin-store';

/** Sends the e-mails whose links log in, verify an address or set a password. */
@Injectable({ providedIn: 'root' })
export class LoginLinkService {
  private readonly api = inject(HttpApiCallService);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly store = inject(SigninStore);

  /** Sends an e-mail. Emits once: what opens the screen that says so, or why it was not sent. */
  send(email: string, type: SigninAction['actionType'] = 'LOGIN'): Observable<Outcome> {
    // Read once, before the request, so that the screen after it gets the same link whose token
    // was sent, even if the store changes meanwhile.
    const { hyperlink } = this.store.currentUser;
    const request = { email, hyperlink: hyperlink?.token ?? null };
    switch (type) {
      case 'LOGIN':
        return this.follow(this.api.post(authApi.sendLoginLink, request), email, () => this.routes.gotoResendLoginLink(email, hyperlink));
      case 'EMAIL_VALIDATION':
        return this.follow(this.api.post(authApi.sendValidationEmail, request), email, () =>
          this.routes.gotoSendEmailValidation(email, hyperlink),
        );
      case 'PASSWORD_RESET':
        return this.follow(this.api.post(authApi.sendPasswordReset, request), email, () => this.routes.gotoResendPasswordReset(email));
    }
  }

  private follow(sending: Observable<Reply<object, string>>, email: string, showSent: () => Promise<void>): Observable<Outcome> {
    return sending.pipe(
      map((reply): Outcome => {
        // The navigation is returned and not run here, so the screen changes when the caller runs
        // the outcome.
        if (reply.success) return showSent;
        // This account logs in with its password only.
        if (reply.reason === SendLoginLinkReason.FORBIDDEN)
          return () => this.routes.gotoLoginPassword(email, this.store.currentUser.hyperlink);
        // Reached by every refusal other than FORBIDDEN, so the store is also told of reasons that
        // have nothing to do with the link.
        this.store.forgetRefusedLink(reply.reason);
        return inWords(reply, sendLinkErrorText);
      }),
    );
  }
}

/** Why an e-mail could not be sent. */
export function sendLinkErrorText({ reason, message }: { readonly reason?: string; readonly message?: string }): string {
  // The reasons of several endpoints are compared as plain strings. Labels with an equal value do
  // no harm here, because those grouped together return the same text.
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
      // Only a missing message falls back to the general words; an empty one would be returned as
      // it is.
      return message ?? $localize`:@@login_signin_lib.login_password.error.generic:An error occurred, please try again later.`;
  }
}
