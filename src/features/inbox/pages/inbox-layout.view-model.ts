import { inject, Injectable } from '@angular/core';
import { ChatBlurbId, type ChatId } from '@core/ids/chat-id';
import { chatIdOf } from '@core/ids/chat-id-of';
import { LoginService } from '@core/session/login.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { InboxLibRouteService, inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { map, type Observable } from 'rxjs';
import { InboxMemoryService } from '../list/inbox-memory.service';

export interface InboxLayoutView {
  /** Undefined on the screen of the list, where no chat is chosen yet. */
  readonly chatId?: ChatId;
  /** On the screen of a found message, which takes the place of the chat. */
  readonly found?: ChatBlurbId;
  /** The page about the chat's other person or group takes the place of the chat. */
  readonly isProfile?: boolean;
  /** Visitors without an account have no other chats. */
  readonly hasList: boolean;
}

export interface InboxLayoutEvent {
  readonly type: 'SHOW_LIST' | 'GO_BACK';
}

/** The inbox on a desktop, with or without an open chat or found message. */
@Injectable()
export class InboxLayoutViewModel {
  private readonly memory = inject(InboxMemoryService);
  private readonly routes = inject(InboxLibRouteService);
  private readonly history = inject(HistoryRouteService);
  private readonly hasList = inject(LoginService).isLoggedIn();
  private readonly screen = injectScreen(inboxScreens.chat);

  readonly view: Observable<InboxLayoutView> = this.screen.changes.pipe(
    map(({ chatId, blurbId }: { readonly chatId?: string; readonly blurbId?: string }) => {
      const chat = chatId ? chatIdOf(chatId) : undefined;
      if (chat && blurbId) return { found: ChatBlurbId.make(chat, blurbId), hasList: this.hasList };
      this.memory.chatId = chat;
      return { chatId: chat, hasList: this.hasList, isProfile: this.screen.state === inboxScreens.profile.desktop };
    }),
  );

  handle(event: InboxLayoutEvent): void {
    switch (event.type) {
      case 'SHOW_LIST':
        return void this.routes.gotoList();
      case 'GO_BACK':
        return void this.history.up();
    }
  }
}
