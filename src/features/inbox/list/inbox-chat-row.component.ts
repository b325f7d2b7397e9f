import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { ChatId } from '@core/ids/chat-id';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { switchMap } from 'rxjs';

@Component({
  selector: 'kiv-inbox-lib-inbox-chat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChatIconComponent],
  template: `
    <button type="button">
      <kiv-chat-lib-icon [chatId]="chatId()" />
      {{ name() || chatId() }}
    </button>
  `,
})
export class InboxChatRowComponent {
  readonly chatId = input.required<ChatId>();
  readonly isSelected = input(false);

  private readonly names = inject(ChatNameService);
  protected readonly name = toSignal(toObservable(this.chatId).pipe(switchMap((chatId) => this.names.name(chatId))));
}
