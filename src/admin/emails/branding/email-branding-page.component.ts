import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The colour, the logo and the footer of the e-mails. */
@Component({
  selector: 'kiv-org-email-branding-card',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailBrandingPageComponent {}
