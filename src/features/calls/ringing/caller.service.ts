import { inject, Injectable } from '@angular/core';
import { ChatType } from '@core/ids/chat-id';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { ContactService } from '@repositories/contact/contact.service';
import type { PhoneModel } from '@repositories/phone/phone.service';
import { combineLatest, map, type Observable } from 'rxjs';

export interface Caller {
  /** Empty until it is known. */
  readonly name: string;
  readonly photo?: string;
  /** The group, meeting or session in which they call, or the exhibitor. Empty for a call between two people. */
  readonly place: string;
}

/** Finds out who has started a call. */
@Injectable({ providedIn: 'root' })
export class CallerService {
  private readonly names = inject(ChatNameService);
  private readonly contacts = inject(ContactService);

  caller({ chatId, creatorId = '' }: PhoneModel): Observable<Caller> {
    const chat = this.names.identity(chatId);
    if (chatId.chatType === ChatType.PAIR || chatId.chatType === ChatType.PROFILE)
      return chat.pipe(
        map(({ title, picture }) => ({ name: title, photo: picture?.kind === 'PERSON' ? picture.url : undefined, place: '' })),
      );
    // Exhibitors see a visitor's chat under the visitor's name.
    const place = this.names.isExhibitorsView(chatId) ? this.names.exhibitor(chatId) : chat;
    return combineLatest([chat, place, this.contacts.contactModel(creatorId, true)]).pipe(
      map(([{ title }, place, contact]) => {
        if (!contact?.isNormal()) return { name: title, place: '' };
        const { nameOrEmail: name, photo } = contact;
        return { name, photo, place: place.title };
      }),
    );
  }
}
