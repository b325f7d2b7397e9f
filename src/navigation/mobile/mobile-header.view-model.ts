/*
 * Combines what the screen has described with the route, the network, the account, the menu state
 * and the dark mode into one view of the phone's header. In the other direction, `handle` turns
 * presses into effects: it opens or closes the menu, opens the network switcher, or reports the
 * press to the screen and goes up if nobody else does. The header is reset on creation and
 * whenever a transition enters a state, so that no screen inherits the header of the one before.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import type { StatusBarStyle } from '@core/phone-shell/ios-status-bar.service';
import { LoginService } from '@core/session/login.service';
import { ViewState } from '@core/view-model/view-state';
import { AccountService } from '@repositories/account/account.service';
import { personPhoto } from '@repositories/org-profile/person';
import { isDark } from '@ui-kit/theme/dark-mode';
import { UIRouter } from '@uirouter/angular';
import { combineLatest, firstValueFrom, map, type Observable, of } from 'rxjs';
import { HistoryRouteService } from '../history/history-route.service';
import { CurrentNetworkService } from '../menu/current-network.service';
import { MenuFacade } from '../menu/menu.facade';
import { OrgSelectLibRouteService } from '../screens/org-select-lib-route.service';
import type { RouteInstance } from '../states/route-state';
import type { HeaderBarEvent, HeaderBarView } from './header-bar.component';
import { goBackMobileHeaderButton } from './mobile-header-button';
import { MobileFacade, type MobileHeaderEvent } from './mobile.facade';
import { plainHeader } from './plain-header';

export interface MobileHeaderView {
  readonly bar: HeaderBarView;
  readonly statusBar: StatusBarStyle;
  readonly isMenuOpen: boolean;
}

export type MobileHeaderAction = HeaderBarEvent | { readonly type: 'CLOSE_MENU' };

@Injectable()
export class MobileHeaderViewModel {
  private readonly mobile = inject(MobileFacade);
  private readonly menu = inject(MenuFacade);
  private readonly history = inject(HistoryRouteService);
  private readonly networks = inject(OrgSelectLibRouteService);
  /**
   * Read once, when the header is created. A later login or logout does not reach an existing
   * header.
   */
  private readonly isLoggedIn = inject(LoginService).isLoggedIn();
  private readonly language = inject(LocaleService);
  private readonly router = inject(UIRouter);
  private readonly state = new ViewState({ isMenuOpen: false });

  /**
   * Emits once all six sources have a value, then again after a change in one of them. The
   * initialiser reads `isLoggedIn` and `state`, so those fields have to stay above it.
   */
  readonly view: Observable<MobileHeaderView> = combineLatest({
    described: this.mobile.headerConfig,
    route: this.menu.routeInstance,
    network: inject(CurrentNetworkService).network,
    userPhoto: this.isLoggedIn ? inject(AccountService).account.pipe(map((account) => personPhoto(account ?? {}, true))) : of(undefined),
    isMenuOpen: this.state.select('isMenuOpen'),
    isDark,
  }).pipe(
    map(({ described, route, network, userPhoto, isMenuOpen, isDark }) => {
      // Undefined means that the screen has not described a header, or not yet. An empty object
      // counts as described and gets no defaults from `plainHeader`.
      const config = described ?? plainHeader(route?.state);
      // The back button goes before the screen's own: `showGoBackButton` with a filter on the left
      // gives goBack, filter. A title of '' is kept, as only a missing one falls back to the
      // route's. Languages are offered to visitors who are not logged in, and the photo and the
      // network stay undefined unless the config asks for them.
      const bar: HeaderBarView = {
        ...config,
        screen: route,
        title: config.title ?? this.titleOf(route),
        leftButtons: [...(config.showGoBackButton ? [goBackMobileHeaderButton()] : []), ...(config.leftButtons ?? [])],
        network: config.showNetworkSwitcher ? { ...network, canSwitch: this.isLoggedIn } : undefined,
        userPhoto: config.showUserProfileButton ? userPhoto : undefined,
        hasLanguages: !this.isLoggedIn && (config.showUserProfileButton || this.language.isDefault || this.language.isForced),
        canEndVisit: config.showUserProfileButton,
      };
      // The menu covers the top of the page.
      const isLight = !isDark && (isMenuOpen || config.backgroundStyle !== 'FIELD');
      // In light mode, a `FIELD` header gives `LIGHT_CONTENT`, and opening the menu over it
      // switches to `DARK_CONTENT`. In dark mode it is `LIGHT_CONTENT` in every case.
      return { bar, isMenuOpen, statusBar: isLight ? 'DARK_CONTENT' : 'LIGHT_CONTENT' };
    }),
  );

  /**
   * The header is created before the first screen of its frame, so it resets here. Later screens are created in a router hook, and this
   * hook has a higher priority so that it resets first.
   */
  constructor() {
    this.mobile.reset();
    // Matches transitions that enter at least one state. A change of dynamic parameters enters
    // none, so the header stays as it is.
    const stop = this.router.transitionService.onSuccess({ entering: true }, () => this.mobile.reset(), { priority: 1 });
    inject(DestroyRef).onDestroy(() => stop());
  }

  private titleOf(route?: RouteInstance): string {
    // Looks the state up by name in the router, and gives '' without a route or a title.
    return (route && this.router.stateService.get(route.state.name)?.data?.title) ?? '';
  }

  async handle(event: MobileHeaderAction): Promise<void> {
    switch (event.type) {
      case 'PRESS':
        return this.press(event.pressed);
      case 'CHOOSE_NETWORK':
        return this.networks.openMobile();
      case 'CLOSE_MENU':
        return this.state.update({ isMenuOpen: false });
    }
  }

  private async press(event: MobileHeaderEvent): Promise<void> {
    // Taken before the press is reported, because the screen may navigate in response and so reset
    // the header. Read afterwards, a `handleGoBackButton` of false could be gone and the header
    // would go up as well.
    const config = await firstValueFrom(this.mobile.headerConfig);
    // A frame that stays while its pages change describes the header anew a moment after each change, but answers all the time.
    const isAnswered = this.mobile.reportClick(event);
    if (event.type === 'profile') this.state.update({ isMenuOpen: true });
    // Goes up unless a screen has answered or the config says false. A missing config or an
    // undefined flag therefore still goes up.
    if (event.type === 'goBack' && !isAnswered && config?.handleGoBackButton !== false) await this.history.up();
  }
}
