/*
 * Tells the user that a link to the found tickets was sent by e-mail, and offers to send it again.
 * Frame, address and button are left to the general e-mail screen, which gets the heading and the
 * `send` function from here.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { EmailSentComponent } from '../email-sent/email-sent.component';

/** Shown after a search for tickets whose owner has to verify the e-mail address. */
@Component({
  selector: 'kiv-ticket-list-sent',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmailSentComponent],
  template: `
    <kiv-email-sent
      resendLabel="Resend ticket link"
      i18n-resendLabel="@@login_signin_lib.resend_ticket_list.button"
      [heading]="heading()"
      [email]="email()"
      [send]="send"
      [isFramed]="isFramed()"
    >
      <ng-container i18n="@@login_signin_lib.resend_ticket_list.text">
        In order to verify your ticket email address <strong>{{ email() }}</strong> we have sent you a link to show your tickets. Sending
        might take several minutes.
      </ng-container>
    </kiv-email-sent>
  `,
})
export class TicketListSentComponent {
  private readonly tickets = inject(TicketAccessService);

  readonly email = input.required<string>();
  readonly nTickets = input.required<number>();
  /** The event that the search was limited to. */
  readonly orgId = input<string>();
  readonly isFramed = input(true);

  protected readonly heading = computed(() => heading(this.nTickets()));
  /**
   * An arrow function, because it is passed on as an input and has to keep its `this`. It reads
   * the inputs when called, so sending again uses the current address and event.
   */
  protected readonly send = () => this.tickets.sendTicketListEmail(this.email(), this.orgId());
}

function heading(nTickets: number): string {
  // Exactly 50 is shown as "50+", while 49 stays "49".
  const count = nTickets === 50 ? '50+' : nTickets;
  // One ticket has a sentence of its own, without a number; all other counts share the plural
  // text.
  return nTickets === 1
    ? $localize`:@@login_signin_lib.resend_ticket_list.title.one:We have found your ticket, and sent you an email!`
    : $localize`:@@login_signin_lib.resend_ticket_list.title.other:We have found ${count}:count: tickets, and sent you an email!`;
}
