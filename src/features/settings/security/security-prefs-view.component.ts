import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-settings-lib-security-prefs-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SecurityPrefsViewComponent {}
