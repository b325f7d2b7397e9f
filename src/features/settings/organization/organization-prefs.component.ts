import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-settings-lib-organization-prefs',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrganizationPrefsComponent {}
