/*
 * Opens the screens on which a meeting is planned from a chat. The chat and the optional kind of
 * meeting travel as strings in the URL, and the route state turns them back into typed values.
 * Planning works on every device, suggestions on phones only.
 */
import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { EventType } from '@repositories/organization/event-type';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import { routeState } from '../states/route-kind';
import { ChatRouteState } from '../states/route-states';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

/** Without a type, the screen goes on with the one that was chosen last. */
class CreateEventRouteState extends routeState(
  {
    // A missing type is written as an empty string. `args` has to undo what is done here, in the
    // same order of arguments, or a screen opened from its URL would get other values than the
    // caller passed.
    params: (chatId: ChatId, eventType?: EventType) => ({ chatId: `${chatId}`, eventType: EventType.toOptionalJson(eventType) ?? '' }),
    args: ({ chatId, eventType }) => [ChatId.parse(chatId), EventType.fromJsonOr(eventType, undefined)],
  },
  { chatId: ({ chatId }) => ChatId.parse(chatId) },
) {}

const create = {
  menuState: UserMenuState.AGENDA,
  mobileMenuState: MobileMenuState.AGENDA,
  title: $localize`:@@screens.create_event:New meeting`,
};

export const createEventScreens = {
  generic: new Screen(CreateEventRouteState, 'create-event-lib.generic', '/create-event/chat/:chatId?eventType', create),
  suggestions: new Screen(ChatRouteState, 'create-event-lib.suggestions', '/create-event/suggestions/:chatId', create),
};

@Injectable({ providedIn: 'root' })
export class CreateEventLibRouteService {
  private readonly screens = inject(ScreenService);

  private readonly device = inject(DeviceDetectService);
  private readonly login = inject(LoginService);

  /** Without a chat, the user is the only participant. */
  gotoCreateEventGeneric(chatId?: ChatId, eventType?: EventType): Promise<void> {
    const accountId = this.login.accountId() ?? '';
    // A pair made of the user's own id twice stands for a chat with oneself, as in the inbox's
    // notes.
    return this.screens.open(createEventScreens.generic, chatId ?? ChatId.fromPairId(accountId, accountId), eventType);
  }

  async gotoSuggestions(chatId: ChatId): Promise<void> {
    // As the method is async, callers on a desktop get a rejected promise, not an exception at the
    // call.
    if (!this.device.isPhone) throw new Error('only phones have a screen for suggestions');
    await this.screens.go(createEventScreens.suggestions.phone, chatId);
  }
}
