import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The video calls with exhibitors. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-virtual-partner-meetings-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VirtualMeetingsPageComponent {}
