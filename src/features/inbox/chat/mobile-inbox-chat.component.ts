import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The screen of an open chat on a phone. */
@Component({
  selector: 'kiv-inbox-lib-mobile-chat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class MobileInboxChatComponent {}
