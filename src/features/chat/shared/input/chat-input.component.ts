import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import type { ChatInputEvent, ChatInputVariant } from './chat-input-event';

/** Where the user writes into a chat. */
@Component({
  selector: 'kiv-chat-lib-input',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class ChatInputComponent {
  readonly chatId = input.required<ChatId>();
  readonly variant = input.required<ChatInputVariant>();
  readonly action = output<ChatInputEvent>();
}
