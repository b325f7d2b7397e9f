import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import { routeState, texts } from '../states/route-kind';
import { RouteState } from '../states/route-state';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

const inInbox = { menuState: UserMenuState.INBOX, mobileMenuState: MobileMenuState.INBOX, title: $localize`:@@screens.group:Group` };

export const createGroupScreens = {
  name: new Screen(RouteState, 'create-group-lib.name', '/create-group/name', inInbox),
  members: new Screen(RouteState, 'create-group-lib.members', '/create-group/members', inInbox),
  edit: new Screen(routeState(texts('groupId')), 'create-group-lib.edit', '/create-group/edit/:groupId', inInbox),
};

@Injectable({ providedIn: 'root' })
export class CreateGroupLibRouteService {
  private readonly screens = inject(ScreenService);

  private readonly device = inject(DeviceDetectService);

  /** On a desktop this step is part of the list screen. */
  async gotoCreateName(): Promise<void> {
    if (this.device.isPhone) await this.screens.go(createGroupScreens.name.phone);
  }

  gotoCreateList(): Promise<void> {
    return this.screens.open(createGroupScreens.members);
  }

  gotoEditList(groupId: string): Promise<void> {
    return this.screens.open(createGroupScreens.edit, groupId);
  }
}
