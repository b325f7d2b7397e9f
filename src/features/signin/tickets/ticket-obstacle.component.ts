/*
 * Shows one of two texts, chosen by `view().type`, with one button below it. With TAKEN the text
 * names nobody; otherwise it names the address of the ticket and the one that is logged in. The
 * component changes no session itself: a click only emits `changeUser`, and the parent has to act
 * on it.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { TicketObstacle } from './ticket-obstacle.service';

/** Says why the user should not simply use a ticket, and lets the right person go on: `<kiv-ticket-obstacle [view]="it" (changeUser)="…" />`. */
@Component({
  selector: 'kiv-ticket-obstacle',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  template: `
    @if (view().type === 'TAKEN') {
      <p i18n="@@login_ticket_lib.ticket.taken">
        Somebody takes part in this event with this ticket. If it is you, log in with the address that you joined with. If not, please ask
        the organisers for another ticket.
      </p>
    } @else {
      <p i18n="@@login_ticket_lib.ticket.for_other">
        This ticket is for <strong>{{ view().email }}</strong>, and you are logged in as <strong>{{ view().user }}</strong>.
      </p>
      <p i18n="@@login_ticket_lib.ticket.for_other.advice">Log out to go on as the other person. If you use the ticket, nobody else can.</p>
    }
    <button matButton="filled" class="mv-large" type="button" (click)="changeUser.emit()">
      @if (view().user) {
        <ng-container i18n="@@start.logout">Log out</ng-container>
      } @else {
        <ng-container i18n="@@start.login">Log in</ng-container>
      }
    </button>
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
    }

    strong {
      overflow-wrap: anywhere;
    }
  `,
})
export class TicketObstacleComponent {
  /**
   * `user` alone decides the label of the button: with it "Log out", without it "Log in". A TAKEN
   * obstacle can show either.
   */
  readonly view = input.required<TicketObstacle>();
  /**
   * Carries no value, so the parent must keep the obstacle if it needs its data for the click.
   */
  readonly changeUser = output();
}
