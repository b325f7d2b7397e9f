/*
 * Hands the fixed description of the layout card to the general card component, which draws it;
 * the page itself keeps no state and has no logic.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { emailLayoutCard } from '../branding/email-branding.cards';
import { EmailCardComponent } from '../branding/email-card.component';

/** How the e-mails of the event look. */
@Component({
  selector: 'kiv-org-admin-email-layout-view',
  imports: [EmailCardComponent],
  template: '<mv-email-card [card]="card" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailLayoutPageComponent {
  protected readonly card = emailLayoutCard;
}
