import { inject, Injectable } from '@angular/core';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { OrgProfileId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import type { EntityModel } from '@core/store/model';
import { isSameArray } from '@core/values/same-array';
import { MenuService } from '@navigation/menu/menu.service';
import { ChatService } from '@repositories/chat/chat.service';
import { ContactService } from '@repositories/contact/contact.service';
import { EventService } from '@repositories/event/event.service';
import { GroupService } from '@repositories/group/group.service';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { type ProfileModel, ProfileService } from '@repositories/org-profile/profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import type { icons } from '@ui-kit/icons/icons';
import { combineLatest, distinctUntilChanged, map, type Observable, of, scan, startWith, switchMap } from 'rxjs';

/** PERSON: a portrait. LOGO: lies on paper. PHOTO: fills its tile. What has no picture of its own is shown by a symbol. */
export type ChatPicture =
  { readonly kind: 'PERSON' | 'LOGO' | 'PHOTO'; readonly url: string } | { readonly kind: 'SYMBOL'; readonly icon: keyof typeof icons };

/** What stands for a chat in lists and headers. */
export interface ChatIdentity {
  /** Empty until it is known. */
  readonly title: string;
  readonly picture?: ChatPicture;
}

/** How a kind of chat looks without a picture, and what it is called if its record cannot be read. */
interface Kind {
  readonly pictures: 'PERSON' | 'LOGO' | 'PHOTO';
  readonly icon: keyof typeof icons;
  readonly unknown: string;
}

const person: Kind = { pictures: 'PERSON', icon: 'kiv-contact-filled', unknown: $localize`:@@chat_lib.name.unknown_person:Unknown person` };
const group: Kind = { pictures: 'PHOTO', icon: 'kiv-community-filled', unknown: $localize`:@@screens.group:Group` };
const meeting: Kind = { pictures: 'PHOTO', icon: 'kiv-calendar-filled', unknown: $localize`:@@chat_lib.name.unknown_meeting:Meeting` };
const session: Kind = { pictures: 'PHOTO', icon: 'kiv-clock-filled', unknown: $localize`:@@chat_lib.name.unknown_session:Session` };
const exhibitor: Kind = { pictures: 'LOGO', icon: 'kiv-exhibitor', unknown: $localize`:@@chat_lib.name.unknown_exhibitor:Exhibitor` };
const wholeEvent: Kind = { pictures: 'LOGO', icon: 'kiv-community-filled', unknown: $localize`:@@chat_lib.name.unknown_event:Event` };

/** The names and pictures of chats. The records behind them are read as soon as somebody subscribes. */
@Injectable({ providedIn: 'root' })
export class ChatNameService {
  private readonly login = inject(LoginService);
  private readonly menu = inject(MenuService);
  private readonly chats = inject(ChatService);
  private readonly contacts = inject(ContactService);
  private readonly orgProfiles = inject(OrgProfileService);
  private readonly profiles = inject(ProfileService);
  private readonly groups = inject(GroupService);
  private readonly events = inject(EventService);
  private readonly vendors = inject(VendorService);
  private readonly organizations = inject(OrganizationService);

  /** For places with a single line: it also says for which exhibitor the user answers, and in which other event. Empty until it is known. */
  name(chatId: ChatId): Observable<string> {
    const parts = this.isExhibitorsView(chatId) ? [this.identity(chatId), this.exhibitor(chatId)] : [this.identity(chatId)];
    const titles = parts.map((identity) => identity.pipe(map(({ title }) => title)));
    return combineLatest([...titles, this.unknownExhibitorsPeople(chatId), this.otherEvent(chatId)]).pipe(
      map((names) => names[0] && names.filter(Boolean).join(' · ')),
      distinctUntilChanged(),
    );
  }

  /** The event of a session or an exhibitor, which can be in several. Empty in the event that the user is in, and for other chats. */
  otherEvent(chatId: ChatId): Observable<string> {
    const orgId = eventOf(chatId);
    if (!orgId) return of('');
    return this.menu.orgId.pipe(
      switchMap((current) => (!current || current === orgId ? of(undefined) : this.organizations.organizationModel(orgId, true))),
      map((org) => (org?.isNormal() ? org.name : '')),
      distinctUntilChanged(),
    );
  }

  identity(chatId: ChatId): Observable<ChatIdentity> {
    switch (chatId.chatType) {
      case ChatType.PAIR:
        return this.account(chatId);
      case ChatType.PROFILE:
        return this.profile(chatId.remoteProfileId(this.login.profileId() ?? ''));
      case ChatType.GROUP:
        return show(group, this.groups.groupModel(chatId.groupId(), true), asNamed);
      case ChatType.EVENT:
      case ChatType.MEET:
        return show(meeting, this.events.eventModel(chatId.eventId(), true), asNamed);
      case ChatType.LECTURE:
      case ChatType.COMMENT:
        return show(session, this.events.eventModel(chatId.eventId(), true), asNamed);
      case ChatType.VENDOR:
        return this.exhibitor(chatId);
      case ChatType.VENDOR_USER:
        return this.isExhibitorsView(chatId) ? this.contact(chatId.visitorId()) : this.exhibitor(chatId);
      case ChatType.VENDOR_ANON:
        return this.isExhibitorsView(chatId)
          ? of({ title: $localize`:@@chat_lib.name.visitor:A visitor`, picture: { kind: 'SYMBOL', icon: person.icon } })
          : this.exhibitor(chatId);
      case ChatType.ORGA:
        return show(wholeEvent, this.organizations.organizationModel(chatId.orgId(), true), ({ name, logo }) => ({ name, photo: logo }));
      case ChatType.POST:
        return of({ title: '', picture: { kind: 'SYMBOL', icon: 'kiv-post-filled' } });
    }
  }

  exhibitor(chatId: ChatId): Observable<ChatIdentity> {
    return show(exhibitor, this.vendors.vendorProjection(chatId.orgVendorId(), true), asNamed);
  }

  /** They tell apart the chats with exhibitors of an event that the user has left. Empty if the exhibitor is known, and for other chats. */
  private unknownExhibitorsPeople(chatId: ChatId): Observable<string> {
    if (chatId.chatType !== ChatType.VENDOR_USER || this.isExhibitorsView(chatId)) return of('');
    return this.exhibitor(chatId).pipe(
      map(({ title }) => title === exhibitor.unknown),
      distinctUntilChanged(),
      switchMap((isUnknown) => (isUnknown ? this.otherMembers(chatId).pipe(startWith('')) : of(''))),
    );
  }

  private otherMembers(chatId: ChatId): Observable<string> {
    return this.chats.chatModel(chatId, true).pipe(
      map((chat) => (chat?.isNormal() ? chat.members.filter((accountId) => accountId !== this.login.accountId()) : [])),
      distinctUntilChanged(isSameArray),
      switchMap((accountIds) => this.contacts.contactModelArray(accountIds, true)),
      map((members) => members.flatMap((it) => (it?.isNormal() && it.fullName) || []).join(', ')),
    );
  }

  /** The exhibitor's people have such a chat with each visitor, and see the visitor's name on it. */
  isExhibitorsView(chatId: ChatId): boolean {
    if (chatId.chatType === ChatType.VENDOR_ANON) return this.login.isLoggedIn();
    return chatId.chatType === ChatType.VENDOR_USER && chatId.visitorId() !== this.login.accountId();
  }

  /** Somebody as a participant of the event that the user is in; false if there is none. */
  participant(profileId: string): Observable<OrgProfileProjection | false | undefined> {
    return this.menu.orgId.pipe(
      switchMap((orgId) => (orgId ? this.orgProfiles.orgProfileProjection(OrgProfileId.make(orgId, profileId), true) : of(false as const))),
      map((profile) => (profile && !profile.isNormal() && !profile.isSpecialNetwork() ? false : profile)),
      distinctUntilChanged(),
    );
  }

  private account(chatId: ChatId): Observable<ChatIdentity> {
    const own = this.login.accountId() ?? '';
    const accountId = chatId.remoteId(own);
    if (accountId === own) return of({ title: $localize`:@@user_menu_lib.notes:Notes`, picture: { kind: 'SYMBOL', icon: 'kiv-notes' } });
    return this.contact(accountId);
  }

  private contact(accountId: string): Observable<ChatIdentity> {
    return show(person, this.contacts.contactModel(accountId, true), ({ nameOrEmail, photo }) => ({ name: nameOrEmail, photo }));
  }

  private profile(profileId: string): Observable<ChatIdentity> {
    return this.participant(profileId).pipe(
      switchMap((participant): Observable<OrgProfileProjection | ProfileModel | undefined> =>
        participant === false ? this.profiles.profileModel(profileId, true) : of(participant),
      ),
      switchMap((profile) => combineLatest([show(person, of(profile), asPerson), this.nameInAddressBook(profile?.accountId)])),
      map(([identity, name]) => (name ? { ...identity, title: name } : identity)),
    );
  }

  /** The user can have given a contact another name. */
  private nameInAddressBook(accountId?: string): Observable<string | undefined> {
    if (!accountId) return of(undefined);
    return this.contacts.contactModel(accountId, true).pipe(map((contact) => (contact?.isOwn ? contact.fullName : undefined)));
  }
}

function eventOf(chatId: ChatId): string | undefined {
  switch (chatId.chatType) {
    case ChatType.LECTURE:
    case ChatType.MEET:
    case ChatType.COMMENT:
      return chatId.orgEventId().orgId;
    case ChatType.VENDOR:
    case ChatType.VENDOR_USER:
    case ChatType.VENDOR_ANON:
      return chatId.orgVendorId().orgId;
    default:
      return undefined;
  }
}

interface Named {
  readonly name: string;
  readonly photo?: string;
}

const asNamed = ({ name, photo }: Named): Named => ({ name, photo });
const asPerson = ({ fullName, photo }: { readonly fullName: string; readonly photo: string }): Named => ({ name: fullName, photo });

/** `read` is called with a record that could be read. */
function show<M extends EntityModel>(
  { pictures, icon, unknown }: Kind,
  models: Observable<M | undefined>,
  read: (model: M) => Named,
): Observable<ChatIdentity> {
  return models.pipe(
    scan(
      (known: ChatIdentity, model) => {
        if (!model || model.isSpecialNetwork()) return { title: '' };
        // Whoever is taken out of a group still has to know which one it was.
        if (!model.isNormal() && known.title) return known;
        const { name, photo } = model.isNormal() ? read(model) : { name: '' };
        return { title: name || unknown, picture: photo ? { kind: pictures, url: photo } : { kind: 'SYMBOL', icon } };
      },
      { title: '' },
    ),
  );
}
