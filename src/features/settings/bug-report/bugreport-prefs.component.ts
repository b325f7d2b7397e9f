import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-settings-lib-bugreport-prefs',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BugreportPrefsComponent {}
