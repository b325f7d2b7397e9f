import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { ChatOverlayButtonComponent } from '@features/chat/shared/windows/chat-overlay-button.component';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChatOverlayButtonComponent, SampleComponent],
  template: `
    <mv-sample caption="Floats over the page of an exhibitor who can be reached">
      <div><kiv-chat-overlay-lib-chat-overlay-button [view]="{ isEnabled: true, chatId, unreadCount: 0 }" /></div>
    </mv-sample>
    <mv-sample caption="With unread messages">
      <div><kiv-chat-overlay-lib-chat-overlay-button [view]="{ isEnabled: true, chatId, unreadCount: 2 }" /></div>
    </mv-sample>
  `,
  styles: `
    /* The button stays in it. */
    div {
      height: 144px;
      border-radius: var(--mv-r-l);
      background: var(--mv-sheet);
      contain: layout;
    }
  `,
})
export class LiveChatSection {
  protected readonly chatId = ChatId.parse('VENDOR_USER-sample-sample-sample');
}
