import { ChangeDetectionStrategy, Component } from '@angular/core';
import { emailBrandingCard } from './email-branding.cards';
import { EmailCardComponent } from './email-card.component';

/** The colour, the logo and the texts around the e-mails. */
@Component({
  selector: 'kiv-org-email-branding-card',
  imports: [EmailCardComponent],
  template: '<mv-email-card [card]="card" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailBrandingPageComponent {
  protected readonly card = emailBrandingCard;
}
