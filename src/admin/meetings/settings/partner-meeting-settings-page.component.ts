import { ChangeDetectionStrategy, Component } from '@angular/core';

/** When and how meetings with exhibitors are booked. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-partner-meeting-settings-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PartnerMeetingSettingsPageComponent {}
