import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { ChatId } from '@core/ids/chat-id';
import { ChannelMessageSubscriptionService } from '@core/push/channel-message-subscription.service';
import { ChatService } from '@repositories/chat/chat.service';
import { map, startWith, switchMap } from 'rxjs';

/** On the button of a chat that is closed: shows when something is written there. Remove it while the chat is open. */
@Component({
  selector: 'mv-chat-news-dot',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (hasNews()) {
      <span class="cdk-visually-hidden" i18n="@@inbox_lib.unread">unread</span>
    }
  `,
  styles: `
    :host(.has-news) {
      display: inline-block;
      width: 8px;
      height: 8px;
      margin-inline-start: var(--mv-2);
      border-radius: 50%;
      background: var(--mv-badge);
      forced-color-adjust: none;
    }
  `,
  host: { '[class.has-news]': 'hasNews()' },
})
export class ChatNewsDotComponent {
  readonly chatId = input.required<ChatId>();

  private readonly chats = inject(ChatService);
  private readonly chatIds = toObservable(this.chatId);
  protected readonly hasNews = toSignal(this.chatIds.pipe(switchMap((chatId) => this.newsOf(chatId))));

  constructor() {
    inject(ChannelMessageSubscriptionService).subscribeChat(this.chatIds.pipe(takeUntilDestroyed()));
  }

  private newsOf(chatId: ChatId) {
    let seen: Date | undefined;
    return this.chats.chatModel(chatId, true).pipe(
      map((chat) => !!chat?.isNormal() && chat.latest.time > (seen ??= chat.latest.time)),
      startWith(false),
    );
  }
}
