/*
 * Declares the two screens for choosing people, one that starts a chat and one that passes on an
 * existing message, and opens them on request. Both keep the inbox marked in the menus. Starting a
 * chat needs no parameters, whereas sharing carries the message's chat and its own id in the URL.
 */
import { inject, Injectable } from '@angular/core';
import type { ChatBlurbId } from '@core/ids/chat-id';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import { plainArguments, routeState } from '../states/route-kind';
import { RouteState } from '../states/route-state';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

/**
 * Holds no title, since the two screens differ in theirs.
 */
const inInbox = { menuState: UserMenuState.INBOX, mobileMenuState: MobileMenuState.INBOX };

export const createChatScreens = {
  create: new Screen(RouteState, 'create-chat-lib.list', '/create-chat', {
    ...inInbox,
    title: $localize`:@@create_chat_lib.service.new_chat:New chat`,
  }),
  share: new Screen(routeState(plainArguments('chatId', 'blurbId')), 'chat-share-lib.list', '/share/message/:chatId/:blurbId', {
    ...inInbox,
    title: $localize`:@@chat_share_lib.service.share:Share with contacts`,
  }),
};

/** Choosing people to write to. Both are dialogs on desktops. */
@Injectable({ providedIn: 'root' })
export class CreateChatLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoCreateList(): Promise<void> {
    return this.screens.open(createChatScreens.create);
  }

  /** Sends a message to other people as well. */
  gotoShare({ chatId, blurbId }: ChatBlurbId): Promise<void> {
    // This route has plain string parameters, so the chat id is written out as text first.
    return this.screens.open(createChatScreens.share, `${chatId}`, blurbId);
  }
}
