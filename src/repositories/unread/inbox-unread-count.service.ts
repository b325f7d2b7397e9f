import { inject, Injectable } from '@angular/core';
import { combineLatest, distinctUntilChanged, map, type Observable, shareReplay, switchMap } from 'rxjs';
import { ChatService } from '../chat/chat.service';
import { UnreadService } from './unread.service';

/** How many of the chats in the inbox have unread messages. */
@Injectable({ providedIn: 'root' })
export class InboxUnreadCountService {
  private readonly unread = inject(UnreadService);

  readonly count: Observable<number> = combineLatest([inject(ChatService).chats(true), this.unread.list()]).pipe(
    switchMap(([{ array: chats }, states]) => {
      const listed = new Map(states.array.map((unread) => [unread.json.chatId, unread]));
      // Chats that have begun since the states were listed.
      const others = states.isLoading ? [] : chats.flatMap(({ chatId }) => (listed.has(`${chatId}`) ? [] : chatId));
      return this.unread.unreadMap(others, true).pipe(
        map(
          (found) =>
            chats.filter((chat) => {
              const unread = listed.get(`${chat.chatId}`) ?? found.get(chat.chatId);
              return unread?.isUnread(chat) && unread.overrideIsVisible(chat);
            }).length,
        ),
      );
    }),
    distinctUntilChanged(),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
}
