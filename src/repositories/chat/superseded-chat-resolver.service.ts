import { Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { type Observable, of } from 'rxjs';

/** Finds the chat that has replaced another one. */
@Injectable({ providedIn: 'root' })
export class SupersededChatResolverService {
  /** The chat itself, or the one that has replaced it in the end. */
  resolve(chatId: ChatId): Observable<ChatId> {
    return of(chatId);
  }
}
