/*
 * Confirms that a login link was mailed and offers to send it again. The address and the link that
 * the user came with are taken from the sign-in store, and `EmailSentComponent` receives `send` as
 * an input: it handles the display and the pace, while this class knows what to post.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { authApi } from '@core/session/auth.api';
import { EmailSentComponent } from '../email-sent/email-sent.component';
import { SigninStore } from '../signin-store';

@Component({
  selector: 'kiv-login-signin-lib-resend-magic-link-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmailSentComponent],
  template: `
    <kiv-email-sent
      heading="We have sent you an email!"
      i18n-heading="@@login_signin_lib.resend_magic_link.title"
      resendLabel="Resend magic link"
      i18n-resendLabel="@@login_signin_lib.resend_magic_link.button"
      [email]="email"
      [send]="send"
      [rest]="{ first: 1000, then: 1000 }"
    >
      <ng-container i18n="@@login_signin_lib.resend_magic_link.text"
        >Please click on the magic link we have sent you in order to log into your account. In case you are unable to access your email on
        this device, please use your email and password instead.</ng-container
      >
    </kiv-email-sent>
  `,
})
export class ResendLoginLinkViewComponent {
  private readonly api = inject(HttpApiCallService);
  private readonly user = inject(SigninStore).currentUser;

  /**
   * Read once at creation, so the address on display is also the one that `send` posts.
   */
  protected readonly email = this.user.email ?? '';
  /**
   * An arrow function, because the template passes it on as a value; a method called from the
   * child would lose `this`.
   */
  protected readonly send = () =>
    this.api.post(authApi.sendLoginLink, { email: this.email, hyperlink: this.user.hyperlink?.token ?? null });
}
