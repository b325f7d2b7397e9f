import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { InboxLibRouteService, inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { map, type Observable, tap } from 'rxjs';
import { chatIdOf } from '../chat/chat-id-of';
import { InboxMemoryService } from '../list/inbox-memory.service';

export interface InboxLayoutView {
  /** Undefined on the screen of the list, where no chat is chosen yet. */
  readonly chatId?: ChatId;
  /** Visitors without an account have no other chats. */
  readonly hasList: boolean;
}

export interface InboxLayoutEvent {
  readonly type: 'SHOW_LIST';
}

/** The inbox on a desktop, with or without an open chat. */
@Injectable()
export class InboxLayoutViewModel {
  private readonly memory = inject(InboxMemoryService);
  private readonly routes = inject(InboxLibRouteService);

  private readonly hasList = inject(LoginService).isLoggedIn();

  readonly view: Observable<InboxLayoutView> = injectScreen(inboxScreens.chat).changes.pipe(
    map(({ chatId }: { readonly chatId?: string }) => ({ chatId: chatId ? chatIdOf(chatId) : undefined, hasList: this.hasList })),
    tap(({ chatId }) => (this.memory.chatId = chatId)),
  );

  handle(event: InboxLayoutEvent): void {
    switch (event.type) {
      case 'SHOW_LIST':
        return void this.routes.gotoList();
    }
  }
}
