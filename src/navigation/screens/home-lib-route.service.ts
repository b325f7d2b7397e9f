import { inject, Injectable } from '@angular/core';
import { Locale } from '@core/locale/locale.api';
import { AuthScope } from '@core/session/claims.api';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { RouteState } from '../states/route-state';
import { OrgRouteState } from '../states/route-states';
import { routeState } from '../states/route-kind';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

const toEverybody = { sufficientScope: [AuthScope.NONE] };

/** Where the app opens: decides on the first screen. */
export const rootState = new RouteState('ngx-home-lib-fullscreen.root', toEverybody);

/** Does what a link of the backend says. */
export const hyperlinkActionState = new (class extends routeState({
  params: (hyperlink: string, locale?: Locale) => ({ hyperlink, locale: locale ? Locale.toJson(locale) : '' }),
  args: ({ hyperlink, locale }) => [hyperlink, Locale.getValueOrUndefined(locale)],
}) {})('ngx-home-lib-fullscreen.hyperlink-action', toEverybody);

/** For an address that leads nowhere. */
export const invalidState = new RouteState('ngx-home-lib-fullscreen.invalid', toEverybody);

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

  gotoHome(orgId: string): Promise<void> {
    return this.screens.open(homeScreens.home, orgId);
  }

  gotoHyperlinkAction(token: string, locale?: Locale): Promise<void> {
    return this.screens.go(hyperlinkActionState, token, locale);
  }

  gotoInvalid(): Promise<void> {
    return this.screens.go(invalidState);
  }
}
