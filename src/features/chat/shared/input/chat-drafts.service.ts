import { Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';

/** Keeps what was typed into each chat and not sent, until the page is closed. */
@Injectable({ providedIn: 'root' })
export class ChatDraftsService {
  private readonly texts = new Map<ChatId, string>();

  get(chatId: ChatId): string {
    return this.texts.get(chatId) ?? '';
  }

  set(chatId: ChatId, text: string): void {
    this.texts.set(chatId, text);
  }
}
