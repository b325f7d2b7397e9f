import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SettingsCardComponent } from '../../card/settings-card.component';
import { emailBrandingCard } from './email-branding.cards';

/** The colour, the logo and the texts around the e-mails. */
@Component({
  selector: 'kiv-org-email-branding-card',
  imports: [SettingsCardComponent],
  template: `<mv-settings-card [card]="card" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailBrandingPageComponent {
  protected readonly card = emailBrandingCard;
}
