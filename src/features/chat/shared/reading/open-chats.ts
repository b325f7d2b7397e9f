import { Injectable, signal } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';

/** A chat whose messages are on the screen. */
export interface OpenChat {
  readonly chatId: ChatId;
  readonly element: HTMLElement;
  /** Where people write, and where the newest messages are. */
  readonly newestAt: 'TOP' | 'BOTTOM';
}

@Injectable({ providedIn: 'root' })
export class OpenChats {
  private readonly chats = signal<readonly OpenChat[]>([]);
  /** The latest comes last. */
  readonly all = this.chats.asReadonly();

  /** Returns a function for when it closes. */
  add(chat: OpenChat): () => void {
    this.chats.update((all) => [...all, chat]);
    return () => this.chats.update((all) => all.filter((it) => it !== chat));
  }
}
