import { inject, Injectable } from '@angular/core';
import { MatBottomSheet } from '@angular/material/bottom-sheet';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import type { OrgProfileId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { WidgetParams } from '@core/view-model/widget-params';
import { ChatActionService } from '@features/chat/shared/actions/chat-action.service';
import type { ChatCallStatus } from '@features/chat/shared/actions/chat-call-status';
import { ChatCallService } from '@features/chat/shared/actions/chat-call.service';
import { type ChatHeader, ChatHeaderService } from '@features/chat/shared/names/chat-header.service';
import { ChatTalkService } from '@features/chat/shared/names/chat-talk.service';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { chatTypesWithProfile, InboxLibRouteService, inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import { ProfileLibRouteService } from '@navigation/screens/profile-lib-route.service';
import { isClosed } from '@repositories/chat/chat-model';
import { ChatService } from '@repositories/chat/chat.service';
import { SupersededChatResolverService } from '@repositories/chat/superseded-chat-resolver.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { GroupService } from '@repositories/group/group.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { isPageNarrow } from '@ui-kit/layout/narrow-page';
import { combineLatest, distinctUntilChanged, firstValueFrom, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { InboxSearchService } from '../search/inbox-search.service';
import { ChatSettingsSheetComponent } from './chat-settings-sheet.component';
import { hasChatSettings } from './chat-settings.view-model';

interface OpenChat {
  readonly isUnavailable: false;
  /** The chat that was opened. It stays when another one replaces it. */
  readonly opened: ChatId;
  /** The same, or the one that has replaced it meanwhile. */
  readonly chatId: ChatId;
  readonly header: ChatHeader;
  /** Of the other person, in the current event. */
  readonly favorite?: { readonly orgProfileId: OrgProfileId; readonly isActive: boolean };
  readonly canMeet: boolean;
  readonly call?: ChatCallStatus;
  readonly hasProfile: boolean;
  readonly hasSettings: boolean;
  /** Visitors without an account have no search. */
  readonly canSearch: boolean;
}

/** A chat that was open until somebody has taken the user out of it, or deleted it. */
export interface ClosedChat {
  readonly chatId: ChatId;
  /** The name of a group, as long as it is known. */
  readonly group: string;
  readonly isGroupDeleted: boolean;
}

/** Unavailable is a chat that does not exist, or that the user may not see. */
export type InboxChatView =
  | OpenChat
  | {
      readonly isUnavailable: true;
      readonly chatId?: undefined;
      readonly closed?: ClosedChat;
    };

export type InboxChatEvent =
  | {
      readonly type: 'PLAN_MEETING' | 'CALL' | 'OPEN_PROFILE' | 'OPEN_CHAT' | 'OPEN_WINDOW' | 'SEARCH' | 'OPEN_SETTINGS';
      readonly chatId: ChatId;
    }
  | { readonly type: 'MARK_FAVORITE'; readonly orgProfileId: OrgProfileId; readonly isFavorite: boolean }
  | { readonly type: 'OPEN_LIST' | 'GO_BACK' };

/** Their title leads to the session, the meeting or the exhibitor. */
const withPage: readonly ChatType[] = [ChatType.LECTURE, ChatType.EVENT, ChatType.MEET, ChatType.VENDOR_USER, ChatType.VENDOR_ANON];
const unavailable: InboxChatView = { isUnavailable: true };

/** An open chat, or the page about its other person or group. */
@Injectable()
export class InboxChatViewModel {
  private readonly accountId = inject(LoginService).accountId() ?? '';
  /** Visitors without an account have nothing to set. */
  private readonly isLoggedIn = inject(LoginService).isLoggedIn();
  private readonly chats = inject(ChatService);
  private readonly successors = inject(SupersededChatResolverService);
  private readonly headers = inject(ChatHeaderService);
  private readonly groups = inject(GroupService);
  private readonly favorites = inject(FavoriteService);
  private readonly actions = inject(ChatActionService);
  private readonly calls = inject(ChatCallService);
  private readonly talks = inject(ChatTalkService);
  private readonly profiles = inject(ProfileLibRouteService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly history = inject(HistoryRouteService);
  private readonly sheets = inject(MatBottomSheet);
  private readonly errors = inject(ErrorNotificationService);
  private readonly windows = inject(ChatWindowService);
  private readonly search = inject(InboxSearchService);
  private readonly isNarrow = isPageNarrow();

  /** The chat is undefined if the URL names none. */
  readonly params = new WidgetParams<{ readonly chatId?: ChatId }>();
  readonly view: Observable<InboxChatView> = this.params
    .select('chatId')
    .pipe(
      switchMap((opened) =>
        opened ? this.successors.resolve(opened).pipe(switchMap((chatId) => this.show(opened, chatId))) : of(unavailable),
      ),
    );

  handle(event: InboxChatEvent): void {
    switch (event.type) {
      case 'PLAN_MEETING':
        return void this.actions.scheduleMeet(event.chatId);
      case 'CALL':
        return void this.calls.start(event.chatId);
      case 'OPEN_PROFILE':
        return void this.profiles.gotoChatProfile(event.chatId);
      case 'OPEN_CHAT':
        return void this.inbox.gotoChat(event.chatId);
      case 'OPEN_WINDOW':
        return void this.takeAlong(event.chatId);
      case 'SEARCH':
        return void this.searchIn(event.chatId);
      case 'MARK_FAVORITE':
        return void this.errors.follow(this.favorites.updateProfile(event.orgProfileId, event.isFavorite));
      case 'OPEN_SETTINGS':
        return void this.sheets.open(ChatSettingsSheetComponent, {
          data: event.chatId,
          ariaLabel: $localize`:@@inbox_lib.chat_settings.title:Chat settings`,
          panelClass: 'kiv-chat-settings-sheet',
        });
      case 'OPEN_LIST':
        return void this.inbox.gotoList();
      case 'GO_BACK':
        return void this.history.up();
    }
  }

  private show(opened: ChatId, chatId: ChatId): Observable<InboxChatView> {
    const isWithOthers = chatTypesWithProfile.includes(chatId.chatType) && !this.isNotes(chatId);
    // To the exhibitor's people, a visitor without an account is nobody in particular.
    const isAboutNobody = this.isLoggedIn && chatId.chatType === ChatType.VENDOR_ANON;
    const fixed = {
      opened,
      chatId,
      canMeet: isWithOthers,
      hasProfile: isWithOthers || (withPage.includes(chatId.chatType) && !isAboutNobody),
      hasSettings: this.isLoggedIn && hasChatSettings(chatId),
      canSearch: this.isLoggedIn,
    };
    const header = this.headers
      .header(chatId)
      .pipe(switchMap((header) => this.favorite(header.orgProfileId).pipe(map((favorite) => ({ header, favorite })))));
    return combineLatest([header, this.closed(chatId), this.calls.status(chatId), this.talks.talk(chatId)]).pipe(
      map(([{ header, favorite }, closed, call, talk]) =>
        closed ? { isUnavailable: true, closed } : { ...fixed, header: { ...header, ...talk }, favorite, call, isUnavailable: false },
      ),
    );
  }

  /** The inbox hides the windows. */
  private async takeAlong(chatId: ChatId): Promise<void> {
    await this.windows.openWindow(chatId);
    await this.history.leave(...Object.values(inboxScreens));
  }

  /** The field is above the list, which has no place beside the chat in a narrow window. */
  private async searchIn(chatId: ChatId): Promise<void> {
    if (await firstValueFrom(this.isNarrow)) await this.inbox.gotoList();
    this.search.searchIn(chatId);
  }

  private isNotes(chatId: ChatId): boolean {
    return chatId.chatType === ChatType.PAIR && chatId.remoteId(this.accountId) === this.accountId;
  }

  private favorite(orgProfileId?: OrgProfileId): Observable<OpenChat['favorite']> {
    if (!orgProfileId) return of(undefined);
    return this.favorites
      .isFavoriteProfile(orgProfileId)
      .pipe(map((isActive) => (isActive === undefined ? undefined : { orgProfileId, isActive })));
  }

  /** Undefined while the chat is open to the user. */
  private closed(chatId: ChatId): Observable<ClosedChat | undefined> {
    const group = chatId.chatType === ChatType.GROUP ? this.groups.groupModel(chatId.groupId(), true) : of(undefined);
    let name = '';
    return combineLatest([this.chats.chatModel(chatId, true), group]).pipe(
      map(([chat, group]) => {
        name = group?.name || name;
        return chat && isClosed(chat) ? { chatId, group: name, isGroupDeleted: !!group?.isSpecialExists() } : undefined;
      }),
      startWith(undefined),
      distinctUntilChanged((a, b) => a?.group === b?.group && a?.isGroupDeleted === b?.isGroupDeleted),
    );
  }
}
