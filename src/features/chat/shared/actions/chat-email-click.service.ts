import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { ContactService } from '@repositories/contact/contact.service';
import { ClipboardService, emailNotices } from '@ui-kit/clipboard/clipboard.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { firstValueFrom } from 'rxjs';
import { ChatWindowService } from '../windows/chat-window.service';
import { ChatActionService } from './chat-action.service';

/** What a click on an e-mail address in a message does. */
@Injectable({ providedIn: 'root' })
export class ChatEmailClickService {
  private readonly login = inject(LoginService);
  private readonly contacts = inject(ContactService);
  private readonly windows = inject(ChatWindowService);
  private readonly actions = inject(ChatActionService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly clipboard = inject(ClipboardService);

  /** Opens the chat with a contact of the user, offers to add anybody else who has an account, and copies all other addresses. */
  async emailClick(email: string): Promise<void> {
    if (!this.login.isLoggedIn()) return this.clipboard.copyEmail(email);
    const search = firstValueFrom(this.contacts.byEmail(email)).then((it) => (it && !it.isMyself ? it : undefined));
    const copied = this.clipboard.copyFetched(
      search.then((it) => (it ? undefined : email)),
      emailNotices,
    );
    const contact = await search;
    if (!contact) return copied;
    if (contact.isOwn) return this.windows.open(ChatId.fromPairId(this.login.accountId()!, contact.accountId), false);
    const isWanted = this.dialogs.open({
      title: $localize`:@@chat_lib.dialog.add_contact.title:New contact`,
      text: $localize`:@@chat_lib.dialog.add_contact.body:Do you want to add ${contact.nameOrEmail}:FULL_NAME: to your contacts?`,
      cancelButton: { label: $localize`:@@common_lib.dialog_actions.no:No`, action: false },
      submitButton: { label: $localize`:@@common_lib.dialog_actions.yes:Yes`, action: true },
    });
    if (await firstValueFrom(isWanted)) await this.actions.addContact(contact);
  }
}
