import { Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';

/** Remembers what the inbox of a desktop shows, for when the user comes back to it. A phone always begins with the list. */
@Injectable({ providedIn: 'root' })
export class LastChatService {
  chatId?: ChatId;
}
