import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-settings-lib-color-theme-prefs',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ColorThemePrefsComponent {}
