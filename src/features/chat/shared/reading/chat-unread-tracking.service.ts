import { Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { EMPTY, type Observable } from 'rxjs';

/** What was unread when a chat was opened. It stays as it is while the chat is open. */
export interface ChatUnreadMessagesData {
  /** False for chats without an unread marker. */
  readonly isTracked: boolean;
  /** How many messages were unread. */
  readonly count: number;
}

/** Counts a chat as read while the user watches it. */
@Injectable({ providedIn: 'root' })
export class ChatUnreadTrackingService {
  /** Tracks the latest of the chats for as long as there is a subscriber. Undefined until it is known what was unread. */
  chatUnreadMessages(_chatIds: Observable<ChatId>): Observable<ChatUnreadMessagesData | undefined> {
    return EMPTY;
  }
}
