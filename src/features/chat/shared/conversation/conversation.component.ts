import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import type { BlurbCollectionOptions } from '../chat-view';
import type { ChatInputVariant } from '../input/chat-input-event';

/** The messages of a chat and the input for new ones. */
@Component({
  selector: 'kiv-chat-lib-conversation',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class ConversationComponent {
  readonly chatId = input.required<ChatId>();
  readonly options = input.required<BlurbCollectionOptions>();
  readonly inputVariant = input.required<ChatInputVariant>();
}
