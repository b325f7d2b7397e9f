import { inject, Injectable } from '@angular/core';
import { ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { isSameArray } from '@core/values/same-array';
import { combineLatest, distinctUntilChanged, ignoreElements, map, type Observable, of, switchMap } from 'rxjs';
import { NO_ACCOUNT_ID } from '../chat/chat.api';
import type { ChatProjectionModel } from '../chat/chat-model';
import { ChatService } from '../chat/chat.service';
import { ProfileService } from '../org-profile/profile.service';
import { ContactService } from './contact.service';

/** Makes those known as contacts with whom the user writes, as the inbox does with those whom it shows. */
@Injectable({ providedIn: 'root' })
export class ChatPartnersService {
  private readonly contacts = inject(ContactService);
  private readonly profiles = inject(ProfileService);
  private readonly login = inject(LoginService);

  /** Emits nothing. */
  readonly reading: Observable<never> = inject(ChatService)
    .chats(true)
    .pipe(
      switchMap(({ array }) => combineLatest([of(array.flatMap((chat) => this.accountIds(chat))), this.accountsOfProfiles(array)])),
      map((ids) => [...new Set(ids.flat())]),
      distinctUntilChanged(isSameArray),
      switchMap((ids) => this.contacts.contactModelArray(ids, true)),
      ignoreElements(),
    );

  private accountIds({ chatId, latest }: ChatProjectionModel): readonly string[] {
    const partner = chatId.chatType === ChatType.PAIR ? chatId.remoteId(this.login.accountId() ?? '') : '';
    return [partner, latest.accountId].filter((id) => id && id !== NO_ACCOUNT_ID);
  }

  private accountsOfProfiles(chats: readonly ChatProjectionModel[]): Observable<readonly string[]> {
    const own = this.login.profileId() ?? '';
    const ids = chats.flatMap(({ chatId }) => (chatId.chatType === ChatType.PROFILE ? chatId.remoteProfileId(own) : []));
    return this.profiles.profileModelArray(ids, true).pipe(map((profiles) => profiles.flatMap((it) => it?.accountId || [])));
  }
}
