import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';

/** A group's page: its picture, name and members, and what the user may do about them. */
@Component({
  selector: 'kiv-inbox-lib-group-profile',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class GroupProfileComponent {
  readonly chatId = input.required<ChatId>();
}
