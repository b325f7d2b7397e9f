import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What is done with all invitations at once, and their settings. */
@Component({
  selector: 'kiv-org-admin-invite-lib-basic-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvitationActionsPageComponent {}
