/*
 * Draws one card from a `TicketView` and keeps no state of its own. Apart from the title, each
 * part appears only if the view has a value for it, so a count of 0 shows nothing.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { TicketView } from './ticket-view';

/** One ticket, or another way into an event: `<kiv-ticket [view]="ticket" />`, or with the class `large`. */
@Component({
  selector: 'kiv-ticket',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    @if (view().photo; as photo) {
      <img [src]="photo" alt="" />
    }
    <div>
      <strong>{{ view().title }}</strong>
      @if (view().dates; as dates) {
        <span>{{ dates }}</span>
      }
      @if (view().categories.length) {
        <span>{{ view().categories.join(' · ') }}</span>
      }
      @if (view().issuedFor; as owner) {
        <span class="owner">{{ owner }}</span>
      }
      @if (view().count; as count) {
        <span i18n="@@login_ticket_lib.ticket.count">{{ count }} tickets</span>
      }
      @if (view().isUsed) {
        <span class="used">
          <mat-icon svgIcon="kiv-check-circle" />
          <ng-container i18n="@@login_ticket_lib.ticket.claimed">Already in use</ng-container>
        </span>
      }
    </div>
  `,
  styleUrl: './ticket.component.scss',
})
export class TicketComponent {
  /**
   * `categories` must be an array even when empty, because the template reads its `length`.
   * `issuedFor` may contain a line break, which HTML shows as a space unless the style keeps it.
   */
  readonly view = input.required<TicketView>();
}
