import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-settings-lib-bot-prefs',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BotPrefsComponent {}
