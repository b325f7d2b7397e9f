import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { CreateEventLibRouteService } from '@navigation/screens/create-event-lib-route.service';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { contactEntry } from '@repositories/contact/address-book-entry';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { UnreadService } from '@repositories/unread/unread.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';

/** What the headers, menus and lists of chats offer. A refusal is shown to the user. */
@Injectable({ providedIn: 'root' })
export class ChatActionService {
  private readonly inbox = inject(InboxLibRouteService);
  private readonly appointments = inject(CreateEventLibRouteService);
  private readonly unread = inject(UnreadService);
  private readonly contacts = inject(ContactService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly toasts = inject(ToastService);

  openChat(chatId: ChatId): Promise<void> {
    return this.inbox.gotoChat(chatId);
  }

  /** Opens the profile of the other person, or the page of the group. */
  openProfile(chatId: ChatId): Promise<void> {
    return this.inbox.gotoProfile(chatId);
  }

  /** Leads to a new appointment with the members of the chat. */
  scheduleMeet(chatId: ChatId): Promise<void> {
    return this.appointments.gotoCreateEventGeneric(chatId);
  }

  scheduleCall(chatId: ChatId): Promise<void> {
    return this.appointments.gotoCreateEventGeneric(chatId);
  }

  /** A silent chat neither notifies nor counts as unread. */
  async markSilent(chatId: ChatId, isSilent: boolean): Promise<void> {
    await this.errors.follow(this.unread.updateSilent(chatId, isSilent));
  }

  async addContact(contact: ContactModel): Promise<void> {
    if (await this.errors.follow(this.contacts.manage([contactEntry(contact)])))
      void this.toasts.simple($localize`:@@contact_lib.manage.add_success_msg:Added to contacts`);
  }

  /** Takes the account out of the address book, and leaves its chat. */
  async deleteContact(accountId: string): Promise<void> {
    if (await this.errors.follow(this.contacts.manage([], [accountId]))) await this.inbox.gotoList();
  }
}
