import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { ChatId } from '@core/ids/chat-id';
import { ChannelMessageSubscriptionService } from '@core/push/channel-message-subscription.service';
import { switchMap } from 'rxjs';
import { unreadText } from '../names/unread-text';
import { ChatNewsService } from './chat-news.service';

/** On the button of a chat that is closed: shows when something is written there, or how much. Remove it while the chat is open. */
@Component({
  selector: 'mv-chat-news-dot',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (count(); as count) {
      {{ isNumber() ? textOf(count) : '' }}
      <span class="cdk-visually-hidden" i18n="@@inbox_lib.unread">unread</span>
    }
  `,
  styles: `
    :host(.number) {
      position: absolute;
      inset: 2px auto auto 55%;
      box-sizing: border-box;
      min-width: 18px;
      padding: 0 5px;
      border-radius: 9px;
      background: var(--mv-badge);
      color: var(--mv-on-badge);
      font: 700 0.6875rem/18px var(--mv-font);
      text-align: center;
    }

    :host(.dot) {
      display: inline-block;
      width: 8px;
      height: 8px;
      margin-inline-start: var(--mv-2);
      border-radius: 50%;
      background: var(--mv-badge);
      forced-color-adjust: none;
    }
  `,
  host: { '[class.number]': 'isNumber() && count()', '[class.dot]': '!isNumber() && count()' },
})
export class ChatNewsDotComponent {
  readonly chatId = input.required<ChatId>();
  /** For a button without a label. */
  readonly isNumber = input(false, { transform: booleanAttribute });

  private readonly news = inject(ChatNewsService);
  private readonly chatIds = toObservable(this.chatId);
  protected readonly count = toSignal(this.chatIds.pipe(switchMap((chatId) => this.news.count(chatId))));
  protected readonly textOf = unreadText;

  constructor() {
    inject(ChannelMessageSubscriptionService).subscribeChat(this.chatIds.pipe(takeUntilDestroyed()));
  }
}
