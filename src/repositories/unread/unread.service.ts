import { Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import type { Mutation } from '@core/store/entity-store';
import type { StatusArray } from '@core/store/status-array';
import { EMPTY, type Observable } from 'rxjs';
import type { ChatProjectionModel } from '../chat/chat-model';
import type { UnreadModel } from './unread-model';

export type { UnreadModel };

/** What the user has read of each chat. */
@Injectable({ providedIn: 'root' })
export class UnreadService {
  unread(_chatId: ChatId, _load: boolean): Observable<UnreadModel | undefined> {
    return EMPTY;
  }

  /** Those of the states that are known. */
  unreadMap(_chatIds: Iterable<ChatId>, _load: boolean): Observable<ReadonlyMap<ChatId, UnreadModel>> {
    return EMPTY;
  }

  /** The states of all chats, read page by page. */
  list(): Observable<StatusArray<UnreadModel>> {
    return EMPTY;
  }

  /** Counts everything in the chat as read. */
  markAsRead(_chat: ChatProjectionModel): void {}

  /** Counts the chat's first `newsCount` news as read: on this device at once, on the others as soon as the backend knows it. */
  updateNewsCount(_unread: UnreadModel, _newsCount: number): void {}

  /** Silences a chat, or lets it be heard again. */
  updateSilent(_chatId: ChatId, _isSilent: boolean): Observable<Mutation> {
    return EMPTY;
  }
}
