import { Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';

/** A place in the list: the first row in the window, and how many of its pixels are scrolled out at the top. */
export interface InboxPlace {
  readonly index: number;
  readonly offset: number;
}

export const topOfInbox: InboxPlace = { index: 0, offset: -Infinity };

/** Remembers how the user has left the inbox. */
@Injectable({ providedIn: 'root' })
export class InboxMemoryService {
  /** The open chat, on a desktop. A phone always begins with the list. */
  chatId?: ChatId;
  place = topOfInbox;
}
