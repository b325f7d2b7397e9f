import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { injectScreen } from '@navigation/screens/inject-screen';
import { signinScreens } from '@navigation/signin/signin-screens';
import { TicketService } from '@repositories/ticket/ticket.service';
import { EmailSentComponent } from '../email-sent/email-sent.component';

/** Shown after a search for tickets whose owner has to verify the e-mail address. */
@Component({
  selector: 'kiv-login-signin-lib-resend-ticket-list-email-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmailSentComponent],
  template: `
    <kiv-email-sent [heading]="heading" [resendLabel]="resendLabel" [email]="email" [send]="send">
      <ng-container i18n="@@login_signin_lib.resend_ticket_list.text">
        In order to verify your ticket email address <strong>{{ email }}</strong> we have sent you a link to show your tickets. Sending
        might take several minutes.
      </ng-container>
    </kiv-email-sent>
  `,
})
export class ResendTicketListEmailViewComponent {
  private readonly tickets = inject(TicketService);
  private readonly params = injectScreen(signinScreens.ticketListEmail).params;

  protected readonly email = this.params.email;
  protected readonly heading = heading(this.params.nTickets);
  protected readonly resendLabel = $localize`:@@login_signin_lib.resend_ticket_list.button:Resend ticket link`;
  protected readonly send = () => this.tickets.sendTicketListEmail(this.email);
}

function heading(nTickets: number): string {
  const count = nTickets === 50 ? '50+' : nTickets;
  const results =
    nTickets === 1
      ? $localize`:@@login_signin_lib.resend_ticket_list.title_results.one:ticket found`
      : $localize`:@@login_signin_lib.resend_ticket_list.title_results.other:${count}:count: tickets found`;
  return $localize`:@@login_signin_lib.resend_ticket_list.title:We have sent you an email (${results}:results:)!`;
}
