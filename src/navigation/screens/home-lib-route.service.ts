import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import type { Locale } from '@core/locale/locale.api';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { OrgRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

/** The state in which the app opens; it chooses the first screen. */
export const ROOT_STATE = 'ngx-home-lib-fullscreen.root';
/** Runs the action of a backend link. */
export const HYPERLINK_ACTION_STATE = 'ngx-home-lib-fullscreen.hyperlink-action';
/** Opens what an older e-mail, or an older version of the app, has linked to. */
export const OLD_LINK_STATE = 'ngx-home-lib-fullscreen.link-noauth';
/** The same, after a login with the one-time password in the link. */
export const ONE_TIME_LOGIN_STATE = 'ngx-home-lib-fullscreen.link-auth';
/** For a URL that matches no screen. */
export const INVALID_STATE = 'ngx-home-lib-fullscreen.invalid';

export const homeScreens = {
  home: new Screen(OrgRouteState, 'home-lib.home', '/home', {
    ...inOrg,
    orgMenuState: OrgMenuState.HOME,
    title: $localize`:@@screens.home:Home`,
  }),
};

@Injectable({ providedIn: 'root' })
export class HomeLibRouteService {
  private readonly screens = inject(ScreenService);
  private readonly location = inject(Location);

  gotoHome(orgId: string): Promise<void> {
    return this.screens.open(homeScreens.home, orgId);
  }

  gotoRoot(): Promise<void> {
    return this.screens.goTo(ROOT_STATE, {});
  }

  /** Opens a link by its token. The token is kept out of the history, because anyone who has it may be able to sign in. */
  gotoHyperlinkAction(hyperlink: string, locale?: Locale): Promise<void> {
    if (this.location.path().includes(hyperlink)) this.location.replaceState('/');
    // `reload` lets the same link be opened again after a failure.
    return this.screens.goTo(HYPERLINK_ACTION_STATE, { hyperlink, locale }, { reload: HYPERLINK_ACTION_STATE });
  }

  /** Opens a link of an older e-mail, or an address of an older version of the app. One-time passwords are kept out of the history. */
  gotoOldLink(address: string): Promise<void> {
    const state = address.includes('/link-auth/') ? ONE_TIME_LOGIN_STATE : OLD_LINK_STATE;
    if (state === ONE_TIME_LOGIN_STATE) this.location.replaceState('/');
    return this.screens.goTo(state, { address }, { reload: state });
  }

  gotoInvalid(): Promise<void> {
    return this.screens.goTo(INVALID_STATE, {});
  }
}
