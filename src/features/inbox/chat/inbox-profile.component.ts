import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The screen about a chat's other person or group: who it is, and the chat's settings. */
@Component({
  selector: 'kiv-inbox-lib-profile',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class InboxProfileComponent {}
