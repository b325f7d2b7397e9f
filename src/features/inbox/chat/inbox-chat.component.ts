import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';

/** An open chat beside the list of chats, on a desktop: its header, messages and input. */
@Component({
  selector: 'kiv-inbox-lib-chat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class InboxChatComponent {
  readonly chatId = input.required<ChatId>();
}
