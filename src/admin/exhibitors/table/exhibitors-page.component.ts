import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The exhibitors and sponsors of the event. */
@Component({
  selector: 'kiv-org-admin-sponsor-lib-vendor-grid-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExhibitorsPageComponent {}
