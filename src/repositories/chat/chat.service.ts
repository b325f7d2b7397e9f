import { Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import type { StatusArray } from '@core/store/status-array';
import { EMPTY, type Observable } from 'rxjs';
import type { ChatModel, ChatProjectionModel } from './chat-model';

/** The user's chats. */
@Injectable({ providedIn: 'root' })
export class ChatService {
  /** The user's chats, in no order. With `load`, their first page is read, and what was missed during an outage. */
  chats(_load: boolean): Observable<StatusArray<ChatProjectionModel>> {
    return EMPTY;
  }

  /** Reads the next page of the user's chats. */
  listMore(): void {}

  /** Reads on after a failure. */
  retryList(): void {}

  /** What is held of a chat; it is not read. */
  chatProjection(_chatId: ChatId): Observable<ChatProjectionModel | undefined> {
    return EMPTY;
  }

  chatModel(_chatId: ChatId, _load: boolean): Observable<ChatModel | undefined> {
    return EMPTY;
  }

  /** Those of the chats that are known. */
  chatModelMap(_chatIds: readonly ChatId[], _load: boolean): Observable<ReadonlyMap<ChatId, ChatModel>> {
    return EMPTY;
  }

  /** The address whose e-mails arrive in the chat. */
  inboxEmail(_chatId: ChatId): Observable<string | undefined> {
    return EMPTY;
  }
}
