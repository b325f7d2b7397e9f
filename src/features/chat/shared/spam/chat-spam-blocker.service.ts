import { inject, Injectable } from '@angular/core';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { BlockService } from '@repositories/block/block.service';
import { BlurbService } from '@repositories/chat/blurb.service';
import { ChatService } from '@repositories/chat/chat.service';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { GroupService } from '@repositories/group/group.service';
import { ProfileService } from '@repositories/org-profile/profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { UnreadService } from '@repositories/unread/unread.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, switchMap } from 'rxjs';

/** The people of a chat whom the user does not know. */
export type Strangers =
  | { readonly type: 'ACCOUNT'; readonly name: string; readonly contact: ContactModel }
  | { readonly type: 'PROFILE'; readonly name: string; readonly profileId: string }
  | {
      readonly type: 'MEMBERS';
      readonly groupId: string;
      readonly contacts: readonly ContactModel[];
      /** Not for its administrators, who decide who is in the group. */
      readonly canLeave: boolean;
    };

/** Finds out whether the user should be warned of a chat with strangers. */
@Injectable({ providedIn: 'root' })
export class ChatSpamBlockerService {
  private readonly login = inject(LoginService);
  private readonly chats = inject(ChatService);
  private readonly contacts = inject(ContactService);
  private readonly groups = inject(GroupService);
  private readonly profiles = inject(ProfileService);
  private readonly unread = inject(UnreadService);
  private readonly blocks = inject(BlockService);
  private readonly blurbs = inject(BlurbService);
  /** They write to all participants of their events. */
  private readonly organisers = inject(OrganizationService)
    .allNormal(true)
    .pipe(
      filter(({ isLoading }) => !isLoading),
      map(({ array }) => new Set(array.flatMap(({ admins }) => admins))),
    );

  /** In a chat between two until the user has answered, called or blocked the other person; in a group as long as it has strangers. */
  spamBlocker(chatId: ChatId): Observable<Strangers | undefined> {
    const strangers = this.strangers(chatId);
    if (!strangers || !this.login.isLoggedIn()) return of(undefined);
    return this.chats.chatModel(chatId, true).pipe(
      map((chat) => !!chat?.isNormal() && !chat.isEmpty),
      distinctUntilChanged(),
      switchMap((hasMessages) => (hasMessages ? strangers : of(undefined))),
    );
  }

  private strangers(chatId: ChatId): Observable<Strangers | undefined> | undefined {
    switch (chatId.chatType) {
      case ChatType.PAIR:
        return this.untilAnswered(chatId, () => this.account(chatId.remoteId(this.login.accountId()!)));
      case ChatType.PROFILE:
        return this.untilAnswered(chatId, () => this.profile(chatId.remoteProfileId(this.login.profileId()!)));
      case ChatType.GROUP:
        return this.members(chatId);
      default:
        return undefined;
    }
  }

  private untilAnswered(chatId: ChatId, strangers: () => Observable<Strangers | undefined>): Observable<Strangers | undefined> {
    // `isRepliedTo` knows only written answers.
    const hasActed = this.blurbs.blurbs(chatId).pipe(map(({ array }) => array.some(({ isMyself, progress }) => isMyself && !progress)));
    return combineLatest([this.unread.unread(chatId, true), hasActed]).pipe(
      map(([unread, hasActed]) => !!unread?.isNormal() && !unread.isNeverSeen && !unread.isRepliedTo && !hasActed),
      distinctUntilChanged(),
      switchMap((isUnanswered) => (isUnanswered ? strangers() : of(undefined))),
    );
  }

  private account(accountId: string): Observable<Strangers | undefined> {
    return combineLatest([this.contacts.contactModel(accountId, true), this.blocks.listFirst, this.organisers]).pipe(
      map(([contact, { model }, organisers]) =>
        contact?.isNormal() &&
        !contact.isOwn &&
        !contact.isMyself &&
        // The app's own helper, which welcomes people.
        !contact.isBot &&
        model?.accountIds.has(accountId) === false &&
        !organisers.has(accountId)
          ? { type: 'ACCOUNT', name: contact.nameOrEmail, contact }
          : undefined,
      ),
    );
  }

  private profile(profileId: string): Observable<Strangers | undefined> {
    return combineLatest([this.profiles.profileModel(profileId, true), this.blocks.listFirst]).pipe(
      switchMap(([profile, { model }]) => {
        if (!profile?.isNormal() || model?.profileIds.has(profileId) !== false) return of(undefined);
        const stranger: Strangers = { type: 'PROFILE', name: profile.fullName, profileId };
        return this.isContact(profile.accountId).pipe(map((isContact) => (isContact === false ? stranger : undefined)));
      }),
    );
  }

  /** Undefined until it is known. */
  private isContact(accountId: string | undefined): Observable<boolean | undefined> {
    return accountId ? this.contacts.contactModel(accountId, true).pipe(map((contact) => contact?.isOwn)) : of(false);
  }

  private members(chatId: ChatId): Observable<Strangers | undefined> {
    const groupId = chatId.groupId();
    const contacts = this.chats.chatModel(chatId, true).pipe(
      map((chat) => (chat?.isNormal() && chat.iAmMember ? chat.members : [])),
      distinctUntilChanged(),
      switchMap((accountIds) => this.contacts.contactModelArray(accountIds, true)),
      map((members) => members.flatMap((it) => (it?.isNormal() && !it.isOwn && !it.isMyself ? it : []))),
    );
    return combineLatest([contacts, this.groups.groupModel(groupId, true)]).pipe(
      map(([contacts, group]) => {
        const canLeave = !!group && !group.admins.includes(this.login.accountId()!);
        return contacts.length ? { type: 'MEMBERS', groupId, contacts, canLeave } : undefined;
      }),
    );
  }
}
