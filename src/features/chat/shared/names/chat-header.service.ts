import { inject, Injectable } from '@angular/core';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import type { OrgProfileId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { isSameArray } from '@core/values/same-array';
import type { ChatModel } from '@repositories/chat/chat-model';
import { ChatService } from '@repositories/chat/chat.service';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { PresenceService } from '@repositories/contact/presence.service';
import { ProfileIdResolverService } from '@repositories/contact/profile-id-resolver.service';
import { EventState } from '@repositories/event/event-readers';
import { EventService } from '@repositories/event/event.service';
import { FullProfileService } from '@repositories/full-profile/full-profile.service';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { jobLine } from '@repositories/org-profile/person';
import { ProfileService } from '@repositories/org-profile/profile.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { type ChatIdentity, ChatNameService } from './chat-name.service';

interface Details {
  /**
   * The other person's job, who has created the chat, the members of the group, or who answers for the exhibitor; before that the event, if
   * the user is in another one. Empty until it is known, missing if there is none.
   */
  readonly secondLine?: string;
  /** Of a group, or the exhibitor's people; those who are known. */
  readonly members?: readonly ContactModel[];
  /** Shown on the picture where there is no room for more: how many members there are, or the photo of who has created the chat. */
  readonly badge?: number | string;
  /** The other person as a participant of the current event. */
  readonly orgProfileId?: OrgProfileId;
}

/** What an open chat shows at its top. */
export type ChatHeader = ChatIdentity & Details;

const noDetails: Details = { secondLine: '' };

/** What the header of an open chat says. Lists only need `ChatNameService`. */
@Injectable({ providedIn: 'root' })
export class ChatHeaderService {
  private readonly login = inject(LoginService);
  private readonly names = inject(ChatNameService);
  private readonly chats = inject(ChatService);
  private readonly contacts = inject(ContactService);
  private readonly profileIds = inject(ProfileIdResolverService);
  private readonly profiles = inject(ProfileService);
  private readonly fullProfiles = inject(FullProfileService);
  private readonly presence = inject(PresenceService);
  private readonly vendors = inject(VendorService);
  private readonly events = inject(EventService);

  header(chatId: ChatId): Observable<ChatHeader> {
    const details = this.details(chatId).pipe(startWith(noDetails));
    return combineLatest([this.names.identity(chatId), details, this.names.otherEvent(chatId)]).pipe(
      map(([identity, details, event]) => {
        const secondLine = event && details.secondLine ? `${event} · ${details.secondLine}` : event || details.secondLine;
        return { ...identity, ...details, secondLine };
      }),
    );
  }

  private details(chatId: ChatId): Observable<Details> {
    switch (chatId.chatType) {
      case ChatType.PAIR:
        return this.account(chatId.remoteId(this.login.accountId() ?? ''));
      case ChatType.PROFILE:
        return this.profile(chatId.remoteProfileId(this.login.profileId() ?? ''));
      case ChatType.GROUP:
        return this.group(chatId);
      case ChatType.VENDOR:
      case ChatType.VENDOR_USER:
      case ChatType.VENDOR_ANON:
        if (this.names.isExhibitorsView(chatId)) return this.names.exhibitor(chatId).pipe(map(({ title }) => ({ secondLine: title })));
        // Visitors without an account cannot read who people are.
        if (!this.login.isLoggedIn()) return of({});
        return this.exhibitorsPeople(chatId).pipe(map((members) => ({ members, secondLine: namesOf(members) })));
      case ChatType.EVENT:
      case ChatType.MEET:
      case ChatType.LECTURE:
      case ChatType.COMMENT:
        return this.events.eventModel(chatId.eventId(), true).pipe(
          switchMap((event) => {
            if (event?.eventState === EventState.CANCELED)
              return of({ secondLine: $localize`:@@lecture_list_lib.card.cancelled:Cancelled` });
            return event?.creator ? this.contacts.contactModel(event.creator, true).pipe(map(createdBy)) : of(noDetails);
          }),
        );
      case ChatType.ORGA:
      case ChatType.POST:
        return of({});
    }
  }

  /** The job in the current event. Elsewhere the address, if there is also a name, or else the job outside of events. */
  private account(accountId: string): Observable<Details> {
    if (accountId === this.login.accountId()) return of({});
    const contact = this.contacts.contactModel(accountId, true);
    const participant = this.profileIds.profileId(accountId, true).pipe(
      switchMap((profileId) => (profileId ? this.profile(profileId) : of(noDetails))),
      startWith(noDetails),
    );
    return combineLatest([contact, participant]).pipe(
      map(([it, details]) => {
        const { orgProfileId, secondLine } = details;
        return { ...details, secondLine: (orgProfileId && secondLine) || (it?.fullName && it.email) || secondLine };
      }),
    );
  }

  private profile(profileId: string): Observable<Details> {
    return this.names
      .participant(profileId)
      .pipe(
        switchMap((profile) =>
          profile === false ? this.outsideOfEvents(profileId) : of(profile?.isNormal() ? participantDetails(profile) : noDetails),
        ),
      );
  }

  private outsideOfEvents(profileId: string): Observable<Details> {
    return this.fullProfiles
      .fullProfileModel(profileId, true)
      .pipe(map((profile) => (profile ? { secondLine: jobLine(profile.jobTitle, profile.companyName) || undefined } : noDetails)));
  }

  private group(chatId: ChatId): Observable<Details> {
    return this.chats
      .chatModel(chatId, true)
      .pipe(
        switchMap((chat) =>
          this.people(chat?.members ?? []).pipe(map((members) => ({ members, secondLine: namesOf(members), badge: chat?.members.length }))),
        ),
      );
  }

  /** Who answers a visitor: the others in the chat, and as long as there are none, those of the staff who can be reached. */
  private exhibitorsPeople(chatId: ChatId): Observable<readonly ContactModel[]> {
    return this.chats.chatModel(chatId, true).pipe(
      filter((chat): chat is ChatModel => !!chat?.isNormal()),
      map(({ members }) => members.filter((accountId) => accountId !== this.login.accountId())),
      distinctUntilChanged(isSameArray),
      switchMap((others) => (others.length ? of(others) : this.reachableStaff(chatId))),
      switchMap((accountIds) => this.people(accountIds)),
    );
  }

  /** Their account ids. */
  private reachableStaff(chatId: ChatId): Observable<readonly string[]> {
    return this.vendors.vendorModel(chatId.orgVendorId(), true).pipe(
      map((vendor) => (vendor?.isNormal() ? vendor.staff : [])),
      distinctUntilChanged(isSameArray),
      switchMap((staff) => this.presence.isReachableChat(staff)),
      switchMap((reachable) =>
        this.profiles.profileModelArray(
          [...reachable.keys()].filter((id) => reachable.get(id)),
          true,
        ),
      ),
      map((profiles) => profiles.flatMap((profile) => profile?.accountId ?? [])),
    );
  }

  private people(accountIds: readonly string[]): Observable<readonly ContactModel[]> {
    return this.contacts
      .contactModelArray(accountIds, true)
      .pipe(map((contacts) => contacts.filter((contact) => !!contact?.isNormal()) as ContactModel[]));
  }
}

function participantDetails({ secondLine, orgProfileId }: OrgProfileProjection): Details {
  return { secondLine: secondLine || undefined, orgProfileId };
}

function namesOf(members: readonly ContactModel[]): string {
  return members.flatMap(({ fullName }) => fullName || []).join(', ');
}

function createdBy(contact?: ContactModel): Details {
  const name = contact?.fullName;
  if (!name) return noDetails;
  return {
    secondLine: $localize`:@@chat_lib.header.created_by:Created by ${name}:NAME:`,
    badge: contact.isDefaultPhoto ? undefined : contact.photo,
  };
}
