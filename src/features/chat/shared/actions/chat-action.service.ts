import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import type { Mutation } from '@core/store/mutation';
import { CreateEventLibRouteService } from '@navigation/screens/create-event-lib-route.service';
import { contactEntry } from '@repositories/contact/address-book-entry';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { EventType } from '@repositories/organization/event-type';
import { UnreadService } from '@repositories/unread/unread.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { type Observable, tap } from 'rxjs';
import { ChatExitDialogService } from './chat-exit-dialog.service';

/** What the headers, menus and lists of chats offer. A refusal is shown to the user. */
@Injectable({ providedIn: 'root' })
export class ChatActionService {
  private readonly login = inject(LoginService);
  private readonly appointments = inject(CreateEventLibRouteService);
  private readonly unread = inject(UnreadService);
  private readonly contacts = inject(ContactService);
  private readonly exits = inject(ChatExitDialogService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly toasts = inject(ToastService);

  /** Leads to a new appointment with the members of the chat. */
  scheduleMeet(chatId: ChatId): Promise<void> {
    return this.appointments.gotoCreateEventGeneric(chatId, EventType.GENERIC);
  }

  scheduleCall(chatId: ChatId): Promise<void> {
    return this.appointments.gotoCreateEventGeneric(chatId, EventType.VIDEOCALL);
  }

  /** A silent chat neither notifies nor counts as unread. */
  async markSilent(chatId: ChatId, isSilent: boolean): Promise<void> {
    await this.errors.follow(this.unread.updateSilent(chatId, isSilent));
  }

  addContact(...contacts: readonly ContactModel[]): Promise<void> {
    return this.followAdding(this.contacts.manage(contacts.map(contactEntry)));
  }

  /** Adds somebody who is known by a profile only. */
  addProfile(profileId: string): Promise<void> {
    return this.followAdding(this.contacts.acceptRequest({ profileId }));
  }

  /** Favourites come first in the address book. */
  async markFavorite(accountId: string, isFavorite: boolean): Promise<void> {
    await this.errors.follow(this.contacts.update(accountId, { isFavorite }));
  }

  /** Takes the account out of the address book, after asking the user, and leaves its chat. */
  deleteContact(accountId: string): Promise<void> {
    return this.exits.open({
      chatId: ChatId.fromPairId(this.login.accountId() ?? '', accountId),
      title: $localize`:@@inbox_lib.chat_settings.delete_contact.title:Remove from your contacts?`,
      text: $localize`:@@inbox_lib.chat_settings.delete_contact.text:The messages stay. You can add the person again at any time.`,
      label: $localize`:@@inbox_lib.chat_settings.delete_contact.submit:Remove`,
      run: () => this.contacts.manage([], [accountId]),
      notice: $localize`:@@inbox_lib.chat_settings.delete_contact.done:Removed from contacts`,
    });
  }

  private async followAdding(change: Observable<Mutation>): Promise<void> {
    const tell = () => void this.toasts.simple($localize`:@@contact_lib.manage.add_success_msg:Added to contacts`);
    await this.errors.follow(change.pipe(tap(({ status }) => status === 'SUCCESS' && tell())));
  }
}
