/*
 * Sends the user on as soon as it is created, with one read of the remembered chat.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { InboxMemoryService } from '../list/inbox-memory.service';

/** Shows nothing: it opens the chat that was open last, or the list. */
@Component({
  selector: 'kiv-inbox-lib-redirect-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class InboxRedirectComponent {
  constructor() {
    const screens = inject(ScreenService);
    // InboxLayoutViewModel leaves this id alone while a found message is open, so the chat shown
    // before that message is the one that opens again.
    const { chatId } = inject(InboxMemoryService);
    void (chatId ? screens.replace(inboxScreens.chat, chatId) : screens.replace(inboxScreens.list));
  }
}
