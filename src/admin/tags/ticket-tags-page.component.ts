import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The kinds of tickets that participants have. */
@Component({
  selector: 'kiv-org-admin-config-lib-participants-classification-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketTagsPageComponent {}
