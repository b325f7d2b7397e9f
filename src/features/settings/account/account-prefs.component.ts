import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-settings-lib-account-prefs',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccountPrefsComponent {}
