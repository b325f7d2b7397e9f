import { inject, Injectable } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import type { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { BlurbService } from '@repositories/chat/blurb.service';
import { ChatService } from '@repositories/chat/chat.service';
import { VisitorChatsService } from '@repositories/chat/visitor-chats.service';
import { UnreadService } from '@repositories/unread/unread.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, startWith } from 'rxjs';
import { OpenChats } from './open-chats';
import { uncounted } from './chat-unread-tracking.service';

/** How much is new in a chat that is closed. */
@Injectable({ providedIn: 'root' })
export class ChatNewsService {
  private readonly blurbs = inject(BlurbService);
  private readonly chats = inject(ChatService);
  private readonly unreads = inject(UnreadService);
  private readonly visitorChats = inject(VisitorChatsService);
  private readonly login = inject(LoginService);
  private readonly open = toObservable(inject(OpenChats).all);

  /** The unread messages. Of a session's discussion, those that others have written since the subscription began, or since it was open. */
  count(chatId: ChatId): Observable<number> {
    const count = uncounted.includes(chatId.chatType) ? this.written(chatId) : this.unread(chatId);
    return count.pipe(startWith(0), distinctUntilChanged());
  }

  private unread(chatId: ChatId): Observable<number> {
    if (!this.login.isLoggedIn()) return this.visitorChats.unreadCount(chatId);
    return combineLatest([this.chats.chatModel(chatId, true), this.unreads.unread(chatId, true)]).pipe(
      map(([chat, unread]) => (chat && unread?.unreadCount(chat)) ?? 0),
    );
  }

  private written(chatId: ChatId): Observable<number> {
    let seen: Date | undefined;
    return combineLatest([this.blurbs.blurbs(chatId), this.open]).pipe(
      filter(([{ isStatusInitial }]) => !isStatusInitial),
      map(([{ array }, open]) => {
        if (!seen || open.some((it) => it.chatId === chatId)) seen = array[0]?.time ?? new Date(0);
        const since = seen;
        return array.filter(({ isMyself, time }) => !isMyself && time > since).length;
      }),
    );
  }
}
