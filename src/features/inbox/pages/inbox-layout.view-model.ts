import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { map, type Observable, tap } from 'rxjs';
import { LastChatService } from './last-chat.service';

export interface InboxLayoutView {
  /** Undefined on the screen of the list, where no chat is chosen yet. */
  readonly chatId?: ChatId;
}

/** The inbox on a desktop, with or without an open chat. */
@Injectable()
export class InboxLayoutViewModel {
  private readonly last = inject(LastChatService);

  readonly view: Observable<InboxLayoutView> = injectScreen(inboxScreens.chat).changes.pipe(
    map(({ chatId }: { readonly chatId?: string }) => ({ chatId: chatId ? ChatId.parse(chatId) : undefined })),
    tap(({ chatId }) => (this.last.chatId = chatId)),
  );
}
