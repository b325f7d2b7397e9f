/*
 * Two video call screens that share a navigation level: a chat's call is reached by its URL, while
 * the test call is opened through the service.
 */
import { inject, Injectable } from '@angular/core';
import { NavLevel } from '../states/route-enums';
import { RouteState } from '../states/route-state';
import { ChatRouteState } from '../states/route-states';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

/**
 * Renamed to the option's key, so that both screens below can pass it in shorthand.
 */
const { VIDEO: navLevel } = NavLevel;

export const callScreens = {
  /** For links: the buttons of chats and meetings enter their calls directly. */
  chat: new Screen(ChatRouteState, 'call-lib.chat', '/video/:chatId', {
    navLevel,
    title: $localize`:@@mobile_lib.button.video_call:Video call`,
  }),
  test: new Screen(RouteState, 'call-lib.test', '/video-test', { navLevel, title: $localize`:@@screens.video_test:Test Video Call` }),
};

@Injectable({ providedIn: 'root' })
export class CallLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoVideoTest(): Promise<void> {
    return this.screens.open(callScreens.test);
  }
}
