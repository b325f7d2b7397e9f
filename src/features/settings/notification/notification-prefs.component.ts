import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'kiv-settings-lib-notification-prefs',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationPrefsComponent {}
