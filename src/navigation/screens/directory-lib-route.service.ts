import { inject, Injectable } from '@angular/core';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import { RouteState } from '../states/route-state';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

const inDirectory = { menuState: UserMenuState.DIRECTORY, mobileMenuState: MobileMenuState.DIRECTORY };

export const directoryScreens = {
  list: new Screen(RouteState, 'directory-lib.list', '/directory/list', { ...inDirectory, title: $localize`:@@contacts:Contacts` }),
  create: new Screen(RouteState, 'directory-lib.create', '/directory/create', {
    ...inDirectory,
    title: $localize`:@@directory_lib.contact.new_contact:New Contact`,
  }),
};

/** The user's contacts and groups. */
@Injectable({ providedIn: 'root' })
export class DirectoryLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoList(): Promise<void> {
    return this.screens.open(directoryScreens.list);
  }

  /** A dialog on desktops. */
  gotoCreateContact(): Promise<void> {
    return this.screens.open(directoryScreens.create);
  }
}
