import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { BehaviorSubject, type Observable } from 'rxjs';

/** An open window of a chat. */
export interface ChatWindowState {
  readonly chatId: ChatId;
  readonly isMinimized: boolean;
}

/** Decides where a chat opens: on a desktop in a small window over any screen, or in the inbox. */
@Injectable({ providedIn: 'root' })
export class ChatWindowService {
  private readonly inbox = inject(InboxLibRouteService);
  private readonly open$ = new BehaviorSubject<readonly ChatWindowState[]>([]);

  readonly windows: Observable<readonly ChatWindowState[]> = this.open$;

  /** In a window if the user prefers that, or if it is forced; on a phone always in the inbox. */
  async open(chatId: ChatId, _force: boolean): Promise<void> {
    await this.inbox.gotoChat(chatId);
  }

  async openFirstIfEmpty(_chatId: ChatId): Promise<void> {}

  async close(chatId: ChatId): Promise<void> {
    this.open$.next(this.open$.value.filter((it) => it.chatId !== chatId));
  }

  async closeIfEmpty(_chatId: ChatId): Promise<void> {}

  async fullscreen(chatId: ChatId): Promise<void> {
    await this.close(chatId);
    await this.inbox.gotoChat(chatId);
  }

  expand(_chatId: ChatId): void {}

  collapse(_chatId: ChatId): void {}
}
