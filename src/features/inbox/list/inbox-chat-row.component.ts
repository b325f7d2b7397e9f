/*
 * Turns one row of the inbox into what its template shows. Name, failed sending and preview come
 * from services as observables, and are looked up anew when the row's chat changes. Time, delivery
 * and unread count are computed from the row itself.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { LoginService } from '@core/session/login.service';
import { ClockService } from '@core/time/clock.service';
import type { ReferenceDate } from '@core/time/reference-date';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { unreadText } from '@features/chat/shared/names/unread-text';
import { isWhole } from '@repositories/chat/chat-model';
import { ChatSendService } from '@repositories/chat/chat-send.service';
import { switchMap } from 'rxjs';
import { type InboxRow, isWrittenBy } from './inbox-row';
import { BlurbPreviewContentService } from './preview.service';

/** A chat in the list: who it is with, and what was written last. */
@Component({
  selector: 'kiv-inbox-lib-inbox-chat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChatIconComponent, MatIcon],
  templateUrl: './inbox-chat-row.component.html',
  styleUrl: './inbox-chat-row.component.scss',
  host: { '[class.is-unread]': 'isUnread()' },
})
export class InboxChatRowComponent {
  readonly row = input.required<InboxRow>();
  readonly referenceDate = input.required<ReferenceDate>();

  private readonly names = inject(ChatNameService);
  private readonly previews = inject(BlurbPreviewContentService);
  private readonly clock = inject(ClockService).here;
  private readonly sending = inject(ChatSendService);
  private readonly accountId = inject(LoginService).accountId();
  /**
   * A required input cannot be read while the fields are initialised. `toObservable` reads it
   * later, in an effect, when it has been set.
   */
  private readonly chat = toObservable(computed(() => this.row().chat));
  /**
   * Separate from `chat`, so that a new message with the same chat id object does not restart the
   * lookups of name and failure.
   */
  private readonly chatId = toObservable(computed(() => this.row().chat.chatId));

  /**
   * If the component is given another row, `switchMap` leaves the old chat's name behind.
   */
  protected readonly name = toSignal(this.chatId.pipe(switchMap((chatId) => this.names.name(chatId))));
  protected readonly hasFailure = toSignal(this.chatId.pipe(switchMap((chatId) => this.sending.hasFailure(chatId))));
  /** What has become of the latest message, if it is the user's own. Undefined until it is known. */
  protected readonly delivery = computed(() => {
    const { chat } = this.row();
    // Someone else's message has no delivery to show, and a chat that is not whole cannot answer
    // the question yet.
    if (!isWhole(chat) || !isWrittenBy(chat.latest, this.accountId)) return undefined;
    // The limit itself counts as read: a message of 10:00 is 'READ' if the chat was read until
    // 10:00, and 'SENT' if until 9:59.
    return chat.latest.time <= chat.readUntilTime ? 'READ' : 'SENT';
  });
  protected readonly preview = toSignal(this.chat.pipe(switchMap(({ latest }) => this.previews.preview(latest))));
  protected readonly time = computed(() => {
    const { isEmpty, mtime } = this.row().chat;
    // An empty chat has no message whose time could be shown. Otherwise the text is computed again
    // when `referenceDate` changes.
    return isEmpty ? '' : this.clock.past(mtime, this.referenceDate().now);
  });
  protected readonly isUnread = computed(() => !!this.row().unread?.isUnread(this.row().chat));
  /**
   * A row without `unread` counts as 0, just as it is not marked as unread above.
   */
  protected readonly count = computed(() => unreadText(this.row().unread?.unreadCount(this.row().chat) ?? 0));
}
