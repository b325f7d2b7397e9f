import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-org-admin-lecture-lib-lectures-settings-view',

  template: ``,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LecturesSettingsComponent {}
