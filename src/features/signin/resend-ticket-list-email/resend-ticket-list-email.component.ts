/*
 * Shows the ticket-list-sent screen for the address and the number of tickets in the route's
 * parameters, where `3` as text becomes the number 3 and a missing number counts as 1.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { injectScreen } from '@navigation/screens/inject-screen';
import { TicketListSentComponent } from '../tickets/ticket-list-sent.component';

@Component({
  selector: 'kiv-login-signin-lib-resend-ticket-list-email-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TicketListSentComponent],
  template: '<kiv-ticket-list-sent [email]="params.email!" [nTickets]="+(params.nTickets ?? 1)" />',
})
export class ResendTicketListEmailViewComponent {
  /**
   * The template asserts `email`, so a route to this screen has to supply it.
   */
  protected readonly params = injectScreen().params;
}
