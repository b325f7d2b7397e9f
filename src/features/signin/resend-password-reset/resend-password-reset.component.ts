/*
 * Confirms that a password reset was mailed and offers to send it again. It hands
 * `EmailSentComponent` the address and a `send` function that posts to the reset endpoint,
 * together with the link from the sign-in store, if there is one.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi } from '@core/session/auth.api';
import { EmailSentComponent } from '../email-sent/email-sent.component';
import { SigninStore } from '../signin-store';

@Component({
  selector: 'kiv-login-signin-lib-resend-password-reset-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmailSentComponent],
  template: `
    <kiv-email-sent
      hasPassword
      heading="We have sent you an email!"
      i18n-heading="@@login_signin_lib.resend_password_reset.title"
      resendLabel="Resend password reset"
      i18n-resendLabel="@@login_signin_lib.resend_password_reset.button"
      [email]="email"
      [send]="send"
      [rest]="{ first: 1000, then: 1000 }"
    >
      <ng-container i18n="@@login_signin_lib.resend_password_reset.text"
        >You can reset your password by clicking the link we have sent. Sending might take several minutes and is only possible if your
        account already exists.</ng-container
      >
    </kiv-email-sent>
  `,
})
export class ResendPasswordResetViewComponent {
  private readonly api = inject(HttpApiCallService);
  private readonly user = inject(SigninStore).currentUser;

  /**
   * Fixed at creation and used for both the display and the request, so the two cannot differ.
   */
  protected readonly email = this.user.email ?? '';
  /**
   * Passed to the child as an input, so it has to keep its own `this`, which the arrow function
   * ensures. A missing link is sent as an explicit null, since JSON leaves out undefined
   * properties.
   */
  protected readonly send = () =>
    this.api.post(authApi.sendPasswordReset, { email: this.email, hyperlink: this.user.hyperlink?.token ?? null });
}
