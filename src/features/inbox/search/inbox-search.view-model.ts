import { inject, Injectable } from '@angular/core';
import { ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { addMobileHeaderButton, searchMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { CreateChatLibRouteService } from '@navigation/screens/create-chat-lib-route.service';
import { combineLatest, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { InboxSearchService } from './inbox-search.service';

export interface InboxSearchView {
  readonly text: string;
  /** The name of the only chat that is searched; empty until it is known. */
  readonly chatName?: string;
  /** Hits show in place of the chats. */
  readonly isSearching: boolean;
  /** The number of hits, once it is certain. */
  readonly found?: number;
  /** On phones, a button of the header shows the field. */
  readonly isFieldShown: boolean;
  /** The user has just asked for the field, which then emits HAS_FOCUS. */
  readonly takesFocus: boolean;
  readonly header: MobileHeader<InboxSearchEvent>;
}

export type InboxSearchEvent =
  | { readonly type: 'SEARCH'; readonly text: string }
  | { readonly type: 'SHOW_FIELD'; readonly isShown: boolean }
  /** LEAVE_CHAT: the user opens another one from the list. */
  | { readonly type: 'SEARCH_ALL' | 'LEAVE_CHAT' | 'HAS_FOCUS' | 'CREATE_CHAT' };

/** What stands above the chats, on both devices and in the popup: the search, and the way to a new chat. */
@Injectable()
export class InboxSearchViewModel {
  private readonly search = inject(InboxSearchService);
  private readonly names = inject(ChatNameService);
  private readonly routes = inject(CreateChatLibRouteService);

  readonly view: Observable<InboxSearchView> = combineLatest({
    text: this.search.text,
    chatName: this.search.chatId.pipe(switchMap((chatId) => (chatId ? this.names.name(chatId).pipe(startWith('')) : of(undefined)))),
    isSearching: this.search.isSearching,
    found: this.search.hits.pipe(map(({ array, status }) => (status === 'COMPLETE' ? array.length : undefined))),
    isFieldShown: this.search.isFieldShown,
    takesFocus: this.search.takesFocus,
  }).pipe(map((view) => ({ ...view, header: header(view.isFieldShown) })));

  handle(event: InboxSearchEvent): void {
    switch (event.type) {
      case 'SEARCH':
        return this.search.setText(event.text);
      case 'SHOW_FIELD':
        return this.search.showField(event.isShown);
      case 'SEARCH_ALL':
        return this.search.searchAll(true);
      case 'LEAVE_CHAT':
        return this.search.searchAll(false);
      case 'HAS_FOCUS':
        return this.search.hasFocus();
      case 'CREATE_CHAT':
        return void this.routes.gotoCreateList();
    }
  }
}

function header(isFieldShown: boolean): MobileHeader<InboxSearchEvent> {
  return {
    title: $localize`:@@chats:Chats`,
    showUserProfileButton: true,
    rightButtons: [
      { ...searchMobileHeaderButton({ isActive: isFieldShown }), event: { type: 'SHOW_FIELD', isShown: !isFieldShown } },
      { ...addMobileHeaderButton({ label: $localize`:@@inbox_lib.new_chat:New chat` }), event: { type: 'CREATE_CHAT' } },
    ],
  };
}
