import { Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';

/** Remembers how the user has left the inbox. */
@Injectable({ providedIn: 'root' })
export class InboxMemoryService {
  /** The open chat, on a desktop. A phone always begins with the list. */
  chatId?: ChatId;
  /** The first row in the window, and how many of its pixels were scrolled out at the top. */
  place = { index: 0, offset: 0 };
}
