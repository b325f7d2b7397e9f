import { ChangeDetectionStrategy, Component, input, numberAttribute } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';

/** The picture of a chat: a person's round portrait, an exhibitor's logo, or a symbol. */
@Component({
  selector: 'kiv-chat-lib-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class ChatIconComponent {
  readonly chatId = input.required<ChatId>();
  /** The width and height, in pixels. */
  readonly size = input(48, { transform: numberAttribute });
}
