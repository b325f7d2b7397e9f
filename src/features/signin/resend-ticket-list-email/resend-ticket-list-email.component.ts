import { ChangeDetectionStrategy, Component } from '@angular/core';
import { injectScreen } from '@navigation/screens/inject-screen';
import { signinScreens } from '@navigation/signin/signin-screens';
import { TicketListSentComponent } from '../tickets/ticket-list-sent.component';

@Component({
  selector: 'kiv-login-signin-lib-resend-ticket-list-email-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TicketListSentComponent],
  template: '<kiv-ticket-list-sent [email]="params.email" [nTickets]="params.nTickets" />',
})
export class ResendTicketListEmailViewComponent {
  protected readonly params = injectScreen(signinScreens.ticketListEmail).params;
}
