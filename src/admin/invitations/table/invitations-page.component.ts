import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The people who were invited to the event, and how far their invitations are. */
@Component({
  selector: 'kiv-org-admin-invite-lib-grid-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvitationsPageComponent {}
