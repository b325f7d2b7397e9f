import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { ChatId } from '@core/ids/chat-id';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { ChatService } from '@repositories/chat/chat.service';
import { InboxChatRowComponent } from './inbox-chat-row.component';

/** The user's chats, the latest first. */
@Component({
  selector: 'kiv-inbox-lib-inbox-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [InboxChatRowComponent],
  template: `
    @for (chat of chats()?.array; track chat.chatId) {
      <kiv-inbox-lib-inbox-chat [chatId]="chat.chatId" [isSelected]="chat.chatId === selected()" (click)="open(chat.chatId)" />
    }
  `,
  styles: `
    :host {
      display: block;
      overflow: auto;
    }
  `,
})
export class InboxListComponent {
  readonly selected = input<ChatId>();
  /** The user has opened a chat. */
  readonly chosen = output();

  private readonly routes = inject(InboxLibRouteService);
  protected readonly chats = toSignal(inject(ChatService).chats(true));

  protected open(chatId: ChatId): void {
    void this.routes.gotoChat(chatId);
    this.chosen.emit();
  }
}
