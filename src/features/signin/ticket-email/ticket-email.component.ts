import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RegisterEmailViewComponent } from '../register-email/register-email.component';

/** Asks for the e-mail address of somebody whose ticket or invitation has none. */
@Component({
  selector: 'kiv-login-signin-lib-ticket-email-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [RegisterEmailViewComponent],
  template: `
    <kiv-login-signin-lib-register-email-view>
      <h1 i18n="@@login_signin_lib.ticket_email.title">Who is the ticket for?</h1>
      <p i18n="@@login_signin_lib.ticket_email.text">Log in or sign up with your email address to enter the event.</p>
    </kiv-login-signin-lib-register-email-view>
  `,
})
export class TicketEmailViewComponent {}
