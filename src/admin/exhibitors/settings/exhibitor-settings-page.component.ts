import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The categories of sponsors and exhibitors, and what their staff is called. */
@Component({
  selector: 'kiv-org-admin-sponsor-lib-settings-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExhibitorSettingsPageComponent {}
