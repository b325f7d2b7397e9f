import { inject, Injectable } from '@angular/core';
import { MobileMenuState } from '../states/route-enums';
import { RouteState } from '../states/route-state';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

export const orgSelectScreens = {
  list: new Screen(RouteState, 'org-select-lib.list', '/org-select', {
    mobileMenuState: MobileMenuState.ORG_SELECT,
    title: $localize`:@@screens.org_select:Your events`,
  }),
};

@Injectable({ providedIn: 'root' })
export class OrgSelectLibRouteService {
  private readonly screens = inject(ScreenService);

  openMobile(): Promise<void> {
    return this.screens.go(orgSelectScreens.list.phone);
  }
}
