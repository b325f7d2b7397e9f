import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PartnerMeetingsGridComponent } from './partner-meetings-grid.component';

/** The video calls with exhibitors. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-virtual-partner-meetings-view',
  imports: [PartnerMeetingsGridComponent],
  template: `<kiv-org-admin-participant-meetings-lib-partner-meetings-grid eventType="EventType.PHONE_BOOTH" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VirtualMeetingsPageComponent {}
