import { inject, Injectable } from '@angular/core';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import { RouteState } from '../states/route-state';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

export const inboxScreens = {
  list: new Screen(RouteState, 'inbox-lib.list', '/inbox/list', {
    menuState: UserMenuState.INBOX,
    mobileMenuState: MobileMenuState.INBOX,
    title: $localize`:@@screens.inbox:Inbox`,
  }),
};

@Injectable({ providedIn: 'root' })
export class InboxLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoList(): Promise<void> {
    return this.screens.open(inboxScreens.list);
  }
}
