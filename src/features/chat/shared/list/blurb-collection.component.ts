import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import type { BlurbAction, BlurbCollectionOptions } from '../chat-view';

/** The messages of a chat. Fills the height that its place gives it, and scrolls. */
@Component({
  selector: 'kiv-chat-lib-blurb-collection',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class BlurbCollectionComponent {
  readonly chatId = input.required<ChatId>();
  readonly options = input.required<BlurbCollectionOptions>();
  /** For `BlurbCollectionActionService`. */
  readonly action = output<BlurbAction>();
}
