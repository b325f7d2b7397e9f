import { ChangeDetectionStrategy, Component } from '@angular/core';

/** How the e-mails of the event look. */
@Component({
  selector: 'kiv-org-admin-email-layout-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailLayoutPageComponent {}
