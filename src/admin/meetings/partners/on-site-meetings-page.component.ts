import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PartnerMeetingsGridComponent } from './partner-meetings-grid.component';

/** The meetings with exhibitors at their booths. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-on-site-partner-meetings-view',
  imports: [PartnerMeetingsGridComponent],
  template: `<kiv-org-admin-participant-meetings-lib-partner-meetings-grid eventType="EventType.BOOTH" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OnSiteMeetingsPageComponent {}
