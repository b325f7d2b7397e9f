/*
 * Shows where the e-mail went and offers a button to go on with the link that the user came with.
 * Address and link come from the same user object of the sign-in store. There is no view model:
 * the template calls the redirect service itself.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { LoginActionRedirectService } from '@core/session/login-action-redirect.service';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { LoginAuthGuardService } from '@navigation/signin/login-auth-guard.service';
import { SigninStore } from '../signin-store';

/** The new primary address is being verified by e-mail, and the user can go on meanwhile. */
@Component({
  selector: 'kiv-login-signin-lib-sent-primary-email-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, StartFrameComponent],
  template: `
    <kiv-start-frame form>
      <h1 i18n="@@login_signin_lib.sent_primary_email.title">We have sent you an email!</h1>
      <p i18n="@@login_signin_lib.sent_primary_email.text">
        We have sent an email to <strong>{{ user.email }}</strong> to verify your new primary email address. Sending might take several
        minutes. You can already continue now.
      </p>
      <button
        matButton="filled"
        class="mv-large"
        type="button"
        (click)="redirect.redirectAfterLogin(user.hyperlink)"
        i18n="@@login_signin_lib.sent_primary_email.continue"
      >
        Continue
      </button>
    </kiv-start-frame>
  `,
  styles: '.mv-large { margin-top: 24px; }',
})
export class SentPrimaryEmailViewComponent {
  /**
   * Taken from the store once, when the screen is created. Like `redirect`, it is protected and
   * not private because the template uses it.
   */
  protected readonly user = inject(SigninStore).currentUser;
  protected readonly redirect = inject(LoginActionRedirectService);

  constructor() {
    // A constructor cannot wait for a promise, so the screen is built without waiting for the
    // outcome of this check.
    void inject(LoginAuthGuardService).mustBeLoggedIn();
  }
}
