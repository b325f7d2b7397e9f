import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { TicketComponent } from '../tickets/ticket.component';
import type { TicketView } from '../tickets/ticket-view';

const event = { title: 'Harbour Days', dates: '14 to 16 May' };

/** Sample tickets, until the backend can give one account several tickets for an event. Only the page of widgets leads here. */
const tickets: readonly TicketView[] = [
  { ...event, categories: ['Day ticket'], issuedFor: 'Ingrid Solheim\ningrid@sample.test', isUsed: true },
  { ...event, categories: ['Season ticket'], issuedFor: 'Ingrid Solheim\ningrid@work.test', isUsed: false },
  { ...event, categories: ['Workshops', 'Speaker'], isUsed: false },
];

/** Offers to take one more ticket for an event into the account that has one already. The button has no effect yet. */
@Component({
  selector: 'kiv-login-signin-lib-claim-additional-ticket-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, StartFrameComponent, TicketComponent],
  template: `
    <kiv-start-frame form>
      <h1 i18n="@@login_signin_lib.ticket.your_ticket_was_found">Your ticket was found</h1>
      <p i18n="@@login_signin_lib.ticket.claim_ticket_subtitle">
        You are already using a different ticket for this event. Do you want to claim this ticket as well with the same account? Afterwards,
        it cannot be used by someone else.
      </p>
      @for (ticket of tickets; track $index) {
        <kiv-ticket [view]="ticket" />
      }
      <button matButton="filled" class="mv-large" type="button" i18n="@@login_signin_lib.ticket.claim_this_ticket">
        Claim this ticket
      </button>
    </kiv-start-frame>
  `,
  styles: `
    kiv-ticket {
      margin-top: 12px;
    }

    p,
    .mv-large {
      margin-top: 24px;
    }
  `,
})
export class ClaimAdditionalTicketViewComponent {
  protected readonly tickets = tickets;
}
