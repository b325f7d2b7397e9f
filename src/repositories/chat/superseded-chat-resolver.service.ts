import { inject, Injectable } from '@angular/core';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { distinctUntilChanged, filter, map, type Observable, of, switchMap } from 'rxjs';
import { ChatService } from './chat.service';

/** Finds the chat that has replaced another one: a chat between two profiles becomes one between their accounts. */
@Injectable({ providedIn: 'root' })
export class SupersededChatResolverService {
  private readonly chats = inject(ChatService);

  /** The chat itself, or the one that has replaced it in the end. Emits when it is known, and again when it is replaced. */
  resolve(chatId: ChatId): Observable<ChatId> {
    if (chatId.chatType !== ChatType.PROFILE) return of(chatId);
    return this.chats.chatModel(chatId, true).pipe(
      filter((chat) => !!chat),
      map((chat) => chat.supersededBy ?? chatId),
      distinctUntilChanged(),
      switchMap((successor) => (successor === chatId ? of(chatId) : this.resolve(successor))),
    );
  }
}
