import { inject, Injectable } from '@angular/core';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import { RouteState } from '../states/route-state';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

export const directoryScreens = {
  list: new Screen(RouteState, 'directory-lib.list', '/directory/list', {
    menuState: UserMenuState.DIRECTORY,
    mobileMenuState: MobileMenuState.DIRECTORY,
    title: $localize`:@@contacts:Contacts`,
  }),
};

/** The user's contacts and groups. */
@Injectable({ providedIn: 'root' })
export class DirectoryLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoList(): Promise<void> {
    return this.screens.open(directoryScreens.list);
  }
}
