import { inject, Injectable } from '@angular/core';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { CallMembersService } from '@features/calls/shared/call-members.service';
import { ChatService } from '@repositories/chat/chat.service';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { ProfileService } from '@repositories/org-profile/profile.service';
import { PhoneTrackService } from '@repositories/phone/phone-track.service';
import { distinctUntilChanged, map, merge, type Observable, of, switchMap } from 'rxjs';
import { ChatCallService } from '../actions/chat-call.service';

/** Who is in a call that the user could join. */
export interface ChatTalk {
  readonly members: readonly ContactModel[];
  readonly names: string;
  /** Says so in place of what else the chat's header has below the title. */
  readonly secondLine: string;
}

/** Who talks in a chat without the user. */
@Injectable({ providedIn: 'root' })
export class ChatTalkService {
  private readonly calls = inject(ChatCallService);
  private readonly chats = inject(ChatService);
  private readonly callMembers = inject(CallMembersService);
  private readonly tracks = inject(PhoneTrackService);
  private readonly profiles = inject(ProfileService);
  private readonly contacts = inject(ContactService);

  /** Undefined while nobody is known to talk, and in chats between two. */
  talk(chatId: ChatId): Observable<ChatTalk | undefined> {
    if (chatId.chatType === ChatType.PAIR || chatId.chatType === ChatType.PROFILE) return of(undefined);
    return this.calls.status(chatId).pipe(
      switchMap((status) => (status === 'RUNNING' ? this.chats.chatModel(chatId, true) : of(undefined))),
      map((chat) => chat?.phoneId),
      distinctUntilChanged(),
      switchMap((phoneId) => (phoneId ? merge(this.members(phoneId), this.callMembers.keepUpToDate(of([{ phoneId, chatId }]))) : of([]))),
      map((members) => (members.length ? talkOf(members) : undefined)),
    );
  }

  private members(phoneId: string): Observable<readonly ContactModel[]> {
    return this.tracks.all.pipe(
      map((tracks) => tracks.get(phoneId)?.members?.map(({ profileId }) => profileId) ?? []),
      distinctUntilChanged((before, now) => `${before}` === `${now}`),
      switchMap((profileIds) => this.profiles.profileModelArray(profileIds, true)),
      switchMap((profiles) =>
        this.contacts.contactModelArray(
          profiles.flatMap((it) => it?.accountId ?? []),
          true,
        ),
      ),
      map((contacts) => contacts.flatMap((it) => (it?.isNormal() ? it : []))),
    );
  }
}

function talkOf(members: readonly ContactModel[]): ChatTalk {
  const names = members.map(({ youOrNameOrEmail }) => youOrNameOrEmail).join(', ');
  return { members, names, secondLine: $localize`:@@chat_lib.header.in_call:In the call: ${names}:NAMES:` };
}
