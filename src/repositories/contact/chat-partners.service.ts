import { inject, Injectable } from '@angular/core';
import { ChatId, ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { isSameArray } from '@core/values/same-array';
import { combineLatest, concatMap, distinctUntilChanged, filter, from, map, type Observable, scan, startWith, switchMap, take } from 'rxjs';
import { NO_ACCOUNT_ID } from '../chat/chat.api';
import type { ChatModel, ChatProjectionModel } from '../chat/chat-model';
import { ChatService } from '../chat/chat.service';
import { EventService } from '../event/event.service';
import { FilofaxService } from '../filofax/filofax.service';
import { ownModels } from '../filofax/own-models';
import { ProfileService } from '../org-profile/profile.service';
import { EventType } from '../organization/event-type';
import { ContactService } from './contact.service';

/** Account ids, and whether more are to come. */
interface Partners {
  readonly ids: readonly string[];
  readonly isReading: boolean;
}

/** Makes those known as contacts with whom the user writes, or shares a group or a meeting. */
@Injectable({ providedIn: 'root' })
export class ChatPartnersService {
  private readonly contacts = inject(ContactService);
  private readonly profiles = inject(ProfileService);
  private readonly login = inject(LoginService);
  private readonly chats = inject(ChatService);
  private readonly events = inject(EventService);
  private readonly filofax = inject(FilofaxService);

  /** They are read while somebody listens. False once all are known. */
  readonly isReading: Observable<boolean> = combineLatest([this.inChats(), this.inMeetings(), this.inGroups()]).pipe(
    map((all): Partners => ({ ids: [...new Set(all.flatMap(({ ids }) => ids))], isReading: all.some((it) => it.isReading) })),
    distinctUntilChanged((a, b) => a.isReading === b.isReading && isSameArray(a.ids, b.ids)),
    switchMap(({ ids, isReading }) =>
      this.contacts.contactModelArray(ids, true).pipe(map((contacts) => isReading || contacts.includes(undefined))),
    ),
    startWith(true),
    distinctUntilChanged(),
  );

  private inChats(): Observable<Partners> {
    return this.chats.chats(true).pipe(
      switchMap(({ array, isStatusInitial }) => {
        const ids = array.flatMap((chat) => this.accountIds(chat));
        return this.accountsOfProfiles(array).pipe(map((others) => ({ ids: [...ids, ...others], isReading: isStatusInitial })));
      }),
    );
  }

  private inMeetings(): Observable<Partners> {
    return ownModels(this.filofax.events, (ids) => this.events.eventModelArray(ids, true)).pipe(
      map(({ array, isLoading }) => ({
        ids: array.flatMap(({ eventType, rsvp }) => (eventType === EventType.LECTURE ? [] : [...rsvp.keys()])),
        isReading: isLoading,
      })),
    );
  }

  /** Only its chat names the members of a group. The chats are read one after the other, so that nothing else has to wait for them. */
  private inGroups(): Observable<Partners> {
    const chat = (groupId: string) =>
      this.chats.chatModel(ChatId.fromGroupId(groupId), true).pipe(
        filter((it): it is ChatModel => !!it && !it.isSpecialOutage()),
        take(1),
      );
    return this.filofax.groups().pipe(
      switchMap(({ array, isLoading }) =>
        from(array).pipe(
          concatMap(chat),
          scan((read: readonly ChatModel[], it) => [...read, it], []),
          startWith([]),
          map((read) => ({ ids: read.flatMap(({ members }) => members), isReading: isLoading || read.length < array.length })),
        ),
      ),
    );
  }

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
