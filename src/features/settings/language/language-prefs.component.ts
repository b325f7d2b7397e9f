import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-settings-lib-language-prefs',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LanguagePrefsComponent {}
