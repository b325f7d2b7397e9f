/*
 * Puts one question before a visitor moves on to an account, and turns the answer into a yes or no
 * for the caller. Opening the chat counts as a no, because the visitor is then led to the inbox
 * instead.
 */
import { inject, Injectable } from '@angular/core';
import { VisitorChatsService } from '@repositories/chat/visitor-chats.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { firstValueFrom } from 'rxjs';
import { InboxLibRouteService } from '../screens/inbox-lib-route.service';

/** Reminds visitors of their chat with an exhibitor while they can still read it. */
@Injectable({ providedIn: 'root' })
export class VisitorChatQuestionService {
  private readonly chats = inject(VisitorChatsService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly inbox = inject(InboxLibRouteService);

  /** Whether the visitor goes on to an account: always, without such a chat. */
  async mayGoOn(): Promise<boolean> {
    const { latest } = this.chats;
    if (!latest) return true;
    const question = this.dialogs.open<'OPEN' | 'GO_ON'>({
      title: $localize`:@@visitor_chat.title:You have a chat with an exhibitor`,
      text: $localize`:@@visitor_chat.text:It does not move to your account, so read the answers before you register or log in.`,
      closeButton: true,
      cancelButton: { label: $localize`:@@continue:Continue`, action: 'GO_ON' },
      submitButton: { label: $localize`:@@inbox_lib.profile.open_chat:Open chat`, action: 'OPEN' },
    });
    const choice = await firstValueFrom(question);
    // Only the explicit GO_ON lets the caller continue; any other result that is not OPEN stops
    // it.
    if (choice !== 'OPEN') return choice === 'GO_ON';
    // The first unread chat is preferred: with unread chats "b" and "a", "b" opens. With an empty
    // list the default applies and the latest chat opens.
    const [chatId = latest] = await firstValueFrom(this.chats.unread);
    await this.inbox.gotoChat(chatId);
    return false;
  }
}
