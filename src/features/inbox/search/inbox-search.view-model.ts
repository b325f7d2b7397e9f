import { inject, Injectable } from '@angular/core';
import { addMobileHeaderButton, searchMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { CreateChatLibRouteService } from '@navigation/screens/create-chat-lib-route.service';
import { combineLatest, map, type Observable } from 'rxjs';
import { InboxSearchService } from './inbox-search.service';

export interface InboxSearchView {
  readonly text: string;
  /** Hits show in place of the chats. */
  readonly isSearching: boolean;
  /** On phones, a button of the header shows the field. */
  readonly isFieldShown: boolean;
  /** The user has just asked for the field. */
  readonly takesFocus: boolean;
  readonly header: MobileHeader<InboxSearchEvent>;
}

export type InboxSearchEvent =
  | { readonly type: 'SEARCH'; readonly text: string }
  | { readonly type: 'SHOW_FIELD'; readonly isShown: boolean }
  | { readonly type: 'CREATE_CHAT' };

/** What stands above the chats, on both devices and in the popup: the search, and the way to a new chat. */
@Injectable()
export class InboxSearchViewModel {
  private readonly search = inject(InboxSearchService);
  private readonly routes = inject(CreateChatLibRouteService);
  private takesFocus = false;

  readonly view: Observable<InboxSearchView> = combineLatest({
    text: this.search.text,
    isSearching: this.search.isSearching,
    isFieldShown: this.search.isFieldShown,
  }).pipe(map((view) => ({ ...view, takesFocus: this.takesFocus, header: header(view.isFieldShown) })));

  handle(event: InboxSearchEvent): void {
    switch (event.type) {
      case 'SEARCH':
        return this.search.setText(event.text);
      case 'SHOW_FIELD':
        this.takesFocus = event.isShown;
        return this.search.showField(event.isShown);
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
