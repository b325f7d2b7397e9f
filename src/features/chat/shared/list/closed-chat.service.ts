import { inject, Injectable } from '@angular/core';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { ChatService } from '@repositories/chat/chat.service';
import { type FullProfileModel, FullProfileService, isOpenToChat } from '@repositories/full-profile/full-profile.service';
import { defer, distinctUntilChanged, map, type Observable, of, switchMap, tap } from 'rxjs';
import type { EmptyChatText } from './empty-chat-text';

/** What is said of somebody who lets only their contacts begin a chat. */
export function closedChatText(name: string): EmptyChatText {
  return {
    heading: $localize`:@@participant_lib.contact.chat_closed.title:${name}:name: is not reachable by chat`,
    text: $localize`:@@participant_lib.contact.chat_closed.text:Only their contacts can write to them at the moment.`,
  };
}

/** Finds out which chats the user cannot begin. In one that has begun, both can always write. */
@Injectable({ providedIn: 'root' })
export class ClosedChatService {
  private readonly login = inject(LoginService);
  private readonly chats = inject(ChatService);
  private readonly people = inject(FullProfileService);

  /** What stands in such a chat; undefined for all others, and until it is known. */
  text(chatId: ChatId): Observable<EmptyChatText | undefined> {
    const partner = this.partner(chatId);
    if (!partner) return of(undefined);
    return this.chats.chatModel(chatId, true).pipe(
      map((chat) => !!chat?.isNormal() && chat.isEmpty),
      distinctUntilChanged(),
      switchMap((isEmpty) => (isEmpty ? this.asOfNow(partner) : of(undefined))),
      map((person) => (person && !isOpenToChat(person) ? person.fullName : undefined)),
      distinctUntilChanged(),
      map((name) => (name === undefined ? undefined : closedChatText(name))),
    );
  }

  /** Nobody tells the user that they have become somebody's contact, so that is read again when the chat is opened. */
  private asOfNow(partner: Observable<FullProfileModel | undefined>): Observable<FullProfileModel | undefined> {
    return defer(() => {
      let isAsked = false;
      return partner.pipe(
        tap((person) => {
          if (isAsked || !person || isOpenToChat(person)) return;
          isAsked = true;
          person.readAnew().subscribe();
        }),
      );
    });
  }

  private partner(chatId: ChatId): Observable<FullProfileModel | undefined> | undefined {
    const [accountId, profileId] = [this.login.isLoggedIn() && this.login.accountId(), this.login.profileId()];
    if (accountId && chatId.chatType === ChatType.PAIR) {
      const other = chatId.remoteId(accountId);
      return other === accountId ? undefined : this.people.fullProfileByAccountId(other, true);
    }
    if (accountId && profileId && chatId.chatType === ChatType.PROFILE)
      return this.people.fullProfileByProfileId(chatId.remoteProfileId(profileId), true);
    return undefined;
  }
}
