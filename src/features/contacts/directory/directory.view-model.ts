/*
 * Turns the stored category, the search text and the repositories' lists into one `DirectoryView`,
 * and carries out the events that come back. The category lives in a root service and outlasts
 * this class, whereas the text and the search field's visibility are local unless `keepSearch` and
 * `resumeSearch` carry the text over. Without search words only the chosen list is read; with them
 * the other one is read too and its matches follow.
 */
import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { searchWords } from '@core/values/search-text';
import { ViewState } from '@core/view-model/view-state';
import { addMobileHeaderButton, qrProfileMobileHeaderButton, searchMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { CreateGroupLibRouteService } from '@navigation/screens/create-group-lib-route.service';
import { DirectoryLibRouteService } from '@navigation/screens/directory-lib-route.service';
import { ProfileConnectLibRouteService } from '@navigation/screens/profile-connect-lib-route.service';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { GroupService } from '@repositories/group/group.service';
import type { PersonView } from '@ui-kit/people/person.component';
import { combineLatest, distinctUntilChanged, map, type Observable, switchMap } from 'rxjs';
import { contactPerson } from '../shared/contact-person';
import type { Filed } from '../shared/letters/letter-rows';
import { type DirectoryCategory, DirectoryMemoryService } from './directory-memory.service';

export interface DirectoryRow extends Filed {
  readonly chatId: ChatId;
  readonly name: string;
  /** Missing for a group. */
  readonly person?: PersonView;
}

export interface DirectoryView {
  readonly header: MobileHeader<ContactDirectoryEvent>;
  readonly category: DirectoryCategory;
  readonly isSearchShown: boolean;
  readonly text: string;
  /**
   * The text split by `searchWords`; empty means that no search is on and no row is filtered out.
   */
  readonly words: readonly string[];
  /**
   * In a search, the matches of the current category come first, then those of the other. The two
   * are not sorted together.
   */
  readonly rows: readonly DirectoryRow[];
  /**
   * True while at least one of the lists in use is loading, so a search may show rows of one list
   * and still be loading the other.
   */
  readonly isLoading: boolean;
  /** What could not be loaded. */
  readonly failed?: DirectoryCategory;
}

export type ContactDirectoryEvent =
  | { readonly type: 'SHOW'; readonly category: DirectoryCategory }
  | { readonly type: 'SEARCH'; readonly text: string }
  | { readonly type: 'OPEN_CHAT'; readonly chatId: ChatId }
  /** Leads to a new contact, or to a new group. */
  | { readonly type: 'ADD' }
  /** Shows or hides a phone's search field. */
  | { readonly type: 'TOGGLE_SEARCH' }
  /** The user's QR code, by which others add them. */
  | { readonly type: 'SHOW_CODE' }
  | { readonly type: 'RETRY'; readonly category: DirectoryCategory };

interface Searchable extends DirectoryRow {
  /**
   * Compared with the search words as it stands, so it must be in the same form as what
   * `searchWords` returns. A row matches if it contains each word, in whatever order.
   */
  readonly searchStr: string;
}

/** The user's contacts and groups: one list at a time, or what a search finds in both. */
@Injectable()
export class DirectoryViewModel {
  private readonly contacts = inject(ContactService);
  private readonly groups = inject(GroupService);
  private readonly filofax = inject(FilofaxService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly directory = inject(DirectoryLibRouteService);
  private readonly codes = inject(ProfileConnectLibRouteService);
  private readonly newGroups = inject(CreateGroupLibRouteService);
  private readonly memory = inject(DirectoryMemoryService);
  /**
   * Read once, so this instance does not notice a later change of account. It is one half of the
   * pair from which a contact's chat id is made.
   */
  private readonly accountId = inject(LoginService).accountId() ?? '';
  /** A desktop always shows the field. */
  private readonly state = new ViewState({ text: '', isSearchShown: !inject(DeviceDetectService).isPhone });

  /**
   * Only the category and whether there are any words decide which lists are read. Going from "b"
   * to "be" leaves that at true, and `distinctUntilChanged` stops it, so the lists are not
   * subscribed to again with each key.
   */
  readonly view: Observable<DirectoryView> = combineLatest([
    this.memory.select('category'),
    this.state.select('text').pipe(
      map((text) => searchWords(text).length > 0),
      distinctUntilChanged(),
    ),
  ]).pipe(
    switchMap(([category, isSearching]) => {
      const other: DirectoryCategory = category === 'CONTACTS' ? 'GROUPS' : 'CONTACTS';
      // The order must stay the same as in `[category, other]` below, where `failed` finds the
      // category of a broken list by its index. If both fail, the current category is named.
      const lists = (isSearching ? ([category, other] as const) : [category]).map((it) => this.own(it));
      // The state is joined in here so that each new text filters the arrays already at hand.
      return combineLatest([combineLatest(lists), this.state]).pipe(
        map(([found, { text, isSearchShown }]) => ({ text, words: searchWords(text), isSearchShown, found })),
        map(({ text, words, isSearchShown, found }) => ({
          header: headerOf(category, isSearchShown),
          category,
          isSearchShown,
          text,
          words,
          rows: found.flatMap(({ array }) => array.filter(({ searchStr }) => words.every((word) => searchStr.includes(word)))),
          isLoading: found.some((it) => it.isLoading),
          failed: [category, other].find((_, i) => found[i]?.status === 'ERROR'),
        })),
      );
    }),
  );

  handle(event: ContactDirectoryEvent): void {
    // Taken from the memory when the event arrives, so ADD follows the chosen category even if a
    // search shows rows of both.
    const { category } = this.memory.value;
    switch (event.type) {
      case 'SHOW':
        return this.memory.update({ category: event.category });
      case 'SEARCH':
        return this.state.update({ text: event.text });
      case 'TOGGLE_SEARCH':
        // The text goes too, or a hidden field would go on filtering the list: "ben" with the
        // field shown becomes an empty text with the field hidden.
        return this.state.update({ text: '', isSearchShown: !this.state.value.isSearchShown });
      case 'OPEN_CHAT':
        return void this.inbox.gotoChat(event.chatId);
      case 'ADD':
        return void (category === 'CONTACTS' ? this.directory.gotoCreateContact() : this.newGroups.gotoCreateList());
      case 'SHOW_CODE':
        return void this.codes.gotoProfileCodePresent();
      case 'RETRY':
        // Goes by the event's category, not the current one, as in a search the list that failed
        // may be the other one. For groups, the filofax is reloaded as well.
        if (event.category === 'CONTACTS') return this.contacts.retryList('');
        this.filofax.reload();
        return this.groups.reload(() => true);
    }
  }

  /** For whoever leaves the page, as for one of the chats that the search has found, and comes back. */
  keepSearch(): void {
    // An empty text is stored too, so a search that the user has cleared does not come back.
    this.memory.update({ text: this.state.value.text });
  }

  resumeSearch(): void {
    const { text } = this.memory.value;
    // With nothing stored, a phone's search field stays hidden. Otherwise it has to be shown, or
    // the user would not see why the list is short.
    if (text) this.state.update({ text, isSearchShown: true });
  }

  /**
   * Gives both categories the same row shape, so that the view can filter and join them without
   * knowing which is which.
   */
  private own(category: DirectoryCategory): Observable<StatusArray<Searchable>> {
    if (category === 'GROUPS') return this.groups.allSorted();
    const row = (contact: ContactModel): Searchable => ({
      chatId: ChatId.fromPairId(this.accountId, contact.accountId),
      name: contact.nameOrEmail,
      person: contactPerson(contact),
      label: contact.isFavorite ? '★' : contact.label,
      searchStr: contact.searchStr,
    });
    return this.contacts.ownContacts(true).pipe(
      map(({ array, status }) => {
        // Favourites move to the front and each part keeps its order: Ann, Ben★, Cleo, Dan★
        // becomes Ben, Dan, Ann, Cleo. The rows labelled with a star thus stand together.
        const sorted = [...array.filter((it) => it.isFavorite), ...array.filter((it) => !it.isFavorite)];
        // The status is passed on, as the view takes loading and failure from it.
        return new StatusArray(sorted.map(row), status);
      }),
    );
  }
}

/**
 * Each button carries the event that `handle` expects, so a press needs no translation. The code
 * button is left out for groups.
 */
function headerOf(category: DirectoryCategory, isSearchShown: boolean): MobileHeader<ContactDirectoryEvent> {
  const isGroups = category === 'GROUPS';
  const add = isGroups ? addLabels.GROUPS : addLabels.CONTACTS;
  return {
    title: isGroups ? $localize`:@@groups:Groups` : $localize`:@@contacts:Contacts`,
    showUserProfileButton: true,
    rightButtons: [
      ...(isGroups ? [] : [{ ...qrProfileMobileHeaderButton(), event: { type: 'SHOW_CODE' } as const }]),
      { ...searchMobileHeaderButton({ isActive: isSearchShown }), event: { type: 'TOGGLE_SEARCH' } },
      { ...addMobileHeaderButton({ label: add }), event: { type: 'ADD' } },
    ],
  };
}

/**
 * `headerOf` reads this constant only when it is called, after the module has been evaluated, so
 * it may stand below.
 */
export const addLabels: Readonly<Record<DirectoryCategory, string>> = {
  CONTACTS: $localize`:@@directory_lib.add_contact:Add contact`,
  GROUPS: $localize`:@@directory_lib.create_group:Create a group`,
};
