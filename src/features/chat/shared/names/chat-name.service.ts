import { Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { of, type Observable } from 'rxjs';

/** What chats are called. */
@Injectable({ providedIn: 'root' })
export class ChatNameService {
  /** Empty until it is known. */
  name(_chatId: ChatId): Observable<string> {
    return of('');
  }

  /** Those of the names that are known. */
  nameMap(_chatIds: readonly ChatId[]): Observable<ReadonlyMap<ChatId, string>> {
    return of(new Map());
  }
}
