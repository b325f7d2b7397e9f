/*
 * Decides when the tab bar is shown, which tab is marked and where a tap leads. The view is
 * derived from the menu state, the current route, the header and footer settings and the keyboard.
 * A tap runs through `openTab` into a switch that looks at the current event and then calls a
 * route service. Destinations that need an account go through one common check, which sends
 * visitors to registration instead.
 */
import { inject, Injectable } from '@angular/core';
import { VirtualKeyboardService } from '@core/phone-shell/virtual-keyboard.service';
import { LoginService } from '@core/session/login.service';
import { UIRouter } from '@uirouter/angular';
import { combineLatest, firstValueFrom, map, type Observable } from 'rxjs';
import { MenuFacade } from '../menu/menu.facade';
import { MenuService } from '../menu/menu.service';
import { openTab } from '../menu/open-tab';
import { AgendaLibRouteService, agendaScreens } from '../screens/agenda-lib-route.service';
import { closedDownScreens } from '../screens/closed-down-lib-route.service';
import { DirectoryLibRouteService, directoryScreens } from '../screens/directory-lib-route.service';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { InboxLibRouteService, inboxScreens } from '../screens/inbox-lib-route.service';
import { NewsLibRouteService } from '../screens/news-lib-route.service';
import { OrgSelectLibRouteService } from '../screens/org-select-lib-route.service';
import { OrgAnonRegistrationService } from '../signin/org-anon-registration.service';
import { MobileMenuState } from '../states/route-enums';
import { MobileFacade } from './mobile.facade';
import type { MobileTabId } from './tab-labels';

export interface MobileFooterView {
  /** Undefined on screens that belong to no tab, such as the settings. */
  readonly selected?: MobileTabId;
  /** The screen says why the event is closed to the user: its posts cannot be opened. */
  readonly isEventClosed: boolean;
}

export interface MobileFooterEvent {
  readonly type: MobileTabId;
}

/**
 * Partial on purpose of the lookup: a state that is missing here gives undefined, so no tab is
 * marked. Choosing an event counts as being in the event tab.
 */
const tabOf: Partial<Record<MobileMenuState, MobileTabId>> = {
  [MobileMenuState.POST_COMMON]: 'posts',
  [MobileMenuState.DIRECTORY]: 'directory',
  [MobileMenuState.ORG]: 'org',
  [MobileMenuState.ORG_SELECT]: 'org',
  [MobileMenuState.INBOX]: 'inbox',
  [MobileMenuState.AGENDA]: 'agenda',
};

/**
 * The phone versions of the screens for closed events, compared below by identity with the state
 * of the current route.
 */
const closedScreens = Object.values(closedDownScreens).map(({ phone }) => phone);

/**
 * Provided by the footer component and not in the root, so it is created together with a footer
 * and runs its constructor then.
 */
@Injectable()
export class MobileFooterViewModel {
  private readonly router = inject(UIRouter);
  private readonly menu = inject(MenuFacade);
  private readonly place = inject(MenuService);
  private readonly login = inject(LoginService);
  private readonly news = inject(NewsLibRouteService);
  private readonly directory = inject(DirectoryLibRouteService);
  private readonly home = inject(HomeLibRouteService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly networks = inject(OrgSelectLibRouteService);
  private readonly registration = inject(OrgAnonRegistrationService);

  /** Undefined when the screen hides the tab bar, or the keyboard needs its space. */
  readonly view: Observable<MobileFooterView | undefined> = combineLatest([
    this.menu.mobile,
    this.menu.routeInstance,
    inject(MobileFacade).footerState,
    inject(VirtualKeyboardService).isVisible,
  ]).pipe(
    map(([state, route, { isShown }, isTyping]) => {
      // `combineLatest` emits only after all four sources have, so there is no view before that.
      // Typing hides the bar even on screens that show it.
      if (!isShown || isTyping) return undefined;
      return { selected: tabOf[state], isEventClosed: closedScreens.some((it) => it === route?.state) };
    }),
  );

  constructor() {
    // Not awaited: the view follows from the observables whenever their values arrive.
    void this.place.initNetworkMenuIfNecessary();
  }

  /**
   * The navigation is passed as a callback, so `openTab` gets to run it together with the router.
   */
  handle({ type }: MobileFooterEvent): Promise<void> {
    return openTab(this.router, () => this.open(type));
  }

  private async open(type: MobileTabId): Promise<void> {
    // Takes one snapshot at the time of the tap and waits if either value is not there yet. Later
    // changes do not redirect a tap that is already being handled.
    const [orgId, state] = await firstValueFrom(combineLatest([this.place.orgId, this.menu.mobile]));
    switch (type) {
      case 'posts':
        // With a current event no account is needed, so visitors can read its posts. Without one,
        // an event has to be chosen first, and that requires an account.
        return orgId ? this.news.gotoCommonList(orgId) : this.withAccount(() => this.networks.openMobile());
      case 'directory':
        return this.withAccount(() => this.directory.gotoList(), directoryScreens.list.url);
      case 'org':
        // The choice of an event is already open, so a tap on the tab changes nothing, even if an
        // event is still current.
        if (state === MobileMenuState.ORG_SELECT) return;
        return orgId ? this.home.gotoHome(orgId) : this.withAccount(() => this.networks.openMobile());
      case 'inbox':
        return this.withAccount(() => this.inbox.gotoRedirect(), inboxScreens.redirect.url);
      case 'agenda':
        // A visitor who taps here does not reach `gotoCalendarAll()`: the URL goes to the
        // registration in its stead. The URL and the callback must therefore name the same
        // destination.
        return this.withAccount(() => this.agenda.gotoCalendarAll(), agendaScreens.all.url);
    }
  }

  /** Visitors are asked for one, and then get there. */
  private withAccount(go: () => Promise<void>, place?: string): Promise<void> {
    // Checked at the time of the tap, so a login in the meantime counts. Without a `place`, as for
    // the choice of an event, the registration is given no destination.
    return this.login.isLoggedIn() ? go() : this.registration.askForAccount(place);
  }
}
