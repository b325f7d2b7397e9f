import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The meetings with exhibitors at their booths. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-on-site-partner-meetings-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OnSiteMeetingsPageComponent {}
