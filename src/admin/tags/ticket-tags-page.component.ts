/*
 * Hosts a single tag card: the template hands `ticketTagsCard` to `mv-tag-card` together with the
 * table key TICKET_TAG, and the class adds no logic.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TagCardComponent } from './tag-card.component';
import { ticketTagsCard } from './tag.cards';

/** The kinds of tickets that participants have. */
@Component({
  selector: 'kiv-org-admin-config-lib-participants-classification-view',
  imports: [TagCardComponent],
  template: '<mv-tag-card tableKey="TICKET_TAG" [card]="card" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketTagsPageComponent {
  protected readonly card = ticketTagsCard;
}
