import { inject, Injectable } from '@angular/core';
import { type ChatBlurbId, ChatId, ChatType } from '@core/ids/chat-id';
import { AuthScope } from '@core/session/claims.api';
import { LoginService } from '@core/session/login.service';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import { plainArguments, routeState } from '../states/route-kind';
import { RouteState } from '../states/route-state';
import { ChatRouteState } from '../states/route-states';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

const inInbox = { menuState: UserMenuState.INBOX, mobileMenuState: MobileMenuState.INBOX, title: $localize`:@@screens.inbox:Inbox` };

class ChatSearchRouteState extends routeState(plainArguments('chatId', 'blurbId'), { chatId: ({ chatId }) => ChatId.parse(chatId) }) {}

export const inboxScreens = {
  redirect: new Screen(RouteState, 'inbox-lib.redirect', '/inbox', inInbox),
  list: new Screen(RouteState, 'inbox-lib.list', '/inbox/list', inInbox),
  /** Visitors without an account have chats with exhibitors. */
  chat: new Screen(ChatRouteState, 'inbox-lib.chat', '/inbox/chat/:chatId', {
    ...inInbox,
    follows: ['chatId'],
    sufficientScope: [AuthScope.LOGIN, AuthScope.ORG_ANON],
  }),
  /** A found message. */
  search: new Screen(ChatSearchRouteState, 'inbox-lib.search', '/inbox/search/:chatId/:blurbId', {
    ...inInbox,
    follows: ['chatId', 'blurbId'],
  }),
  profile: new Screen(ChatRouteState, 'inbox-lib.profile', '/inbox/profile/:chatId', inInbox),
  editGroup: new Screen(routeState(plainArguments('groupId')), 'inbox-lib.edit-group', '/inbox/edit-group/:groupId', inInbox),
};

/** The messages of these chats are shown with their post, comment or exhibitor, not in the inbox. */
const withoutScreen: readonly ChatType[] = [ChatType.POST, ChatType.COMMENT, ChatType.VENDOR];
export const chatTypesWithProfile: readonly ChatType[] = [ChatType.PAIR, ChatType.PROFILE, ChatType.GROUP];

@Injectable({ providedIn: 'root' })
export class InboxLibRouteService {
  private readonly screens = inject(ScreenService);
  private readonly login = inject(LoginService);

  /** Opens the part of the inbox that the user visited last. */
  gotoRedirect(): Promise<void> {
    return this.screens.open(inboxScreens.redirect);
  }

  gotoList(): Promise<void> {
    return this.screens.open(inboxScreens.list);
  }

  async gotoChat(chatId: ChatId): Promise<void> {
    if (withoutScreen.includes(chatId.chatType)) throw new Error(`chat type does not have display chat: ${chatId}`);
    await this.screens.open(inboxScreens.chat, chatId);
  }

  /** One message of a chat. */
  async gotoSearch({ chatId, blurbId }: ChatBlurbId): Promise<void> {
    if (withoutScreen.includes(chatId.chatType)) throw new Error(`chat type does not have chat search: ${chatId}`);
    await this.screens.open(inboxScreens.search, `${chatId}`, blurbId);
  }

  /** The user's notes. */
  gotoSelfChat(): Promise<void> {
    const accountId = this.login.accountId() ?? '';
    return this.gotoChat(ChatId.fromPairId(accountId, accountId));
  }

  /** Opens the profile of the chat's partner or group. */
  async gotoProfile(chatId: ChatId): Promise<void> {
    if (!chatTypesWithProfile.includes(chatId.chatType)) throw new Error(`chat type does not have a profile: ${chatId}`);
    await this.screens.open(inboxScreens.profile, chatId);
  }

  gotoInboxInfoProfile(profileId: string): Promise<void> {
    return this.gotoProfile(ChatId.fromProfileId(this.login.profileId() ?? '', profileId));
  }

  /** The name and the description of a group. A dialog on desktops. */
  gotoMobileEditGroup(groupId: string): Promise<void> {
    return this.screens.open(inboxScreens.editGroup, groupId);
  }
}
