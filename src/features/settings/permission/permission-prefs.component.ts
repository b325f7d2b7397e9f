import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-settings-lib-permission-prefs',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PermissionPrefsComponent {}
