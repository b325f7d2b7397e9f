import { inject, Injectable } from '@angular/core';
import { LoginDependentHomeRouteService } from '../guards/login-dependent-home-route.service';
import { OrgMenuRouteService } from '../menu/org-menu-route.service';
import { agendaScreens } from '../screens/agenda-lib-route.service';
import { directoryScreens } from '../screens/directory-lib-route.service';
import { homeScreens } from '../screens/home-lib-route.service';
import { inboxScreens } from '../screens/inbox-lib-route.service';
import { ScreenService } from '../screens/screen.service';
import { OrgBaseNetworkMenuState } from '../states/network-menu-state';
import { UserMenuState } from '../states/route-enums';
import type { RouteInstance } from '../states/route-state';

const lists = {
  [UserMenuState.INBOX]: inboxScreens.list,
  [UserMenuState.DIRECTORY]: directoryScreens.list,
  [UserMenuState.AGENDA]: agendaScreens.all,
};

/** Where the arrow leads from the first screen of all: to the list of what it shows, or to the home of the event or of the app. */
@Injectable({ providedIn: 'root' })
export class UpperScreenService {
  private readonly screens = inject(ScreenService);
  private readonly orgMenu = inject(OrgMenuRouteService);
  private readonly home = inject(LoginDependentHomeRouteService);

  async open(from?: RouteInstance): Promise<void> {
    const menu = from?.networkMenu();
    if (menu instanceof OrgBaseNetworkMenuState && showsRecord(from!)) return this.orgMenu.gotoNetworkMenu(menu);
    const orgId = from?.networkOrgId();
    if (orgId && !isOn(homeScreens.home, from!)) return this.screens.open(homeScreens.home, orgId);
    const list = from && lists[from.state.menuState as keyof typeof lists];
    return list && !isOn(list, from) ? this.screens.open(list) : this.home.goHome();
  }
}

/** The parameters of the tabs themselves. */
const ofTabs = ['orgId', 'catalogId', 'pageMenuId', 'mapLayerId', 'formatId', 'map'];

function showsRecord({ params }: RouteInstance): boolean {
  return Object.entries(params).some(([name, value]) => value && !ofTabs.includes(name));
}

function isOn({ desktop, phone }: { readonly desktop: object; readonly phone: object }, { state }: RouteInstance): boolean {
  return state === desktop || state === phone;
}
