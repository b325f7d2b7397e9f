/*
 * Tells the user that a verification email has been sent, and gives the shared email view the
 * address to show and the request to send. Both draw on the user that the sign-in store holds when
 * the component is created. The child view gets the request as a function and so decides when it
 * runs.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi } from '@core/session/auth.api';
import { EmailSentComponent } from '../email-sent/email-sent.component';
import { SigninStore } from '../signin-store';

@Component({
  selector: 'kiv-login-signin-lib-send-validation-email-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmailSentComponent],
  template: `
    <kiv-email-sent
      hasPassword
      heading="We have sent you an email!"
      i18n-heading="@@signin_lib.send_validation_email.title"
      resendLabel="Resend verification email"
      i18n-resendLabel="@@login_signin_lib.resend_ticket_validation.button"
      [email]="email"
      [send]="send"
      [rest]="{ first: 0, then: 3000 }"
    >
      <ng-container i18n="@@signin_lib.send_validation_email.text"
        >We need to verify your email address <strong>{{ email }}</strong> and have sent you a verification link. Sending might take several
        minutes.</ng-container
      >
    </kiv-email-sent>
  `,
})
export class SendEmailValidationViewComponent {
  private readonly api = inject(HttpApiCallService);
  private readonly user = inject(SigninStore).currentUser;

  protected readonly email = this.user.email ?? '';
  /**
   * An arrow function, so that "this" still is this component when the child calls it. Someone who
   * came without a link sends null as the hyperlink.
   */
  protected readonly send = () =>
    this.api.post(authApi.sendValidationEmail, { email: this.email, hyperlink: this.user.hyperlink?.token ?? null });
}
