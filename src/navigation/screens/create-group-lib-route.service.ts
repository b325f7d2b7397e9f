/*
 * Leads through creating a group, with a screen for its name and one for its members, and opens
 * the member list of an existing group by its id. The two creation screens have no parameters, so
 * what was entered in one step cannot reach the next through the URL.
 */
import { inject, Injectable } from '@angular/core';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import { plainArguments, routeState } from '../states/route-kind';
import { RouteState } from '../states/route-state';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

const inInbox = { menuState: UserMenuState.INBOX, mobileMenuState: MobileMenuState.INBOX, title: $localize`:@@screens.group:Group` };

export const createGroupScreens = {
  name: new Screen(RouteState, 'create-group-lib.name', '/create-group/name', inInbox),
  members: new Screen(RouteState, 'create-group-lib.members', '/create-group/members', inInbox),
  edit: new Screen(routeState(plainArguments('groupId')), 'create-group-lib.edit', '/create-group/edit/:groupId', inInbox),
};

@Injectable({ providedIn: 'root' })
export class CreateGroupLibRouteService {
  private readonly screens = inject(ScreenService);

  /** On a desktop this step is part of the dialog. */
  gotoCreateName(): Promise<void> {
    // Goes straight to the phone's state without checking the device, so callers must be on a
    // phone.
    return this.screens.go(createGroupScreens.name.phone);
  }

  gotoCreateList(): Promise<void> {
    return this.screens.open(createGroupScreens.members);
  }

  gotoEditList(groupId: string): Promise<void> {
    return this.screens.open(createGroupScreens.edit, groupId);
  }
}
