/*
 * Turns the current screen and the account into the header, the open page and the menu of the
 * settings frame, and carries out the events that come back from the menu and the header. Screen,
 * page and header are settled once when the view model is created; the menu is built anew with
 * each account. Every menu item carries its page within its OPEN event, so handle needs no lookup
 * to open it. The fields build on each other from top to bottom, so their order matters.
 */
import { inject, Injectable } from '@angular/core';
import type { MenuBarItem } from '@navigation/header/menu-bar.component';
import type { MobileMenuItem } from '@navigation/header/menu-mobile.component';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { SettingsLibRouteService } from '@navigation/screens/settings-lib-route.service';
import { AccountService } from '@repositories/account/account.service';
import { map, type Observable } from 'rxjs';
import { type SettingsPage, settingsPages } from './settings-pages';

export interface SettingsFrameView {
  readonly header: MobileHeader<SettingsFrameEvent>;
  /** Undefined in the list of a phone. */
  readonly page?: SettingsPage;
  readonly menu: readonly { readonly title: string; readonly items: readonly SettingsMenuItem[] }[];
}

type SettingsMenuItem = MenuBarItem<SettingsFrameEvent> & MobileMenuItem<SettingsFrameEvent>;

export type SettingsFrameEvent = { readonly type: 'OPEN'; readonly page: SettingsPage } | { readonly type: 'BACK' };

const groups = [
  ['ACCOUNT', $localize`:@@settings_lib.menu.group.account:Account`],
  ['GENERAL', $localize`:@@settings_lib.menu.group.general:General`],
] as const;

@Injectable()
export class SettingsFrameViewModel {
  private readonly routes = inject(SettingsLibRouteService);
  private readonly history = inject(HistoryRouteService);
  private readonly screen = injectScreen();
  readonly isPhone = this.screen.isPhone;

  /**
   * Takes the page whose state for this kind of device is the current one. If none fits, a phone
   * gets undefined and shows the list, while a desktop shows the first entry, Account.
   */
  private readonly page =
    settingsPages.find(({ screen: { desktop, phone } }) => this.screen.state === (this.isPhone ? phone : desktop)) ??
    (this.isPhone ? undefined : settingsPages[0]);
  /**
   * In the list there is no page, so the title is the screen's own and backEvent stays undefined.
   */
  private readonly header: MobileHeader<SettingsFrameEvent> = {
    title: this.page?.label ?? this.screen.title,
    showGoBackButton: true,
    backEvent: this.page && { type: 'BACK' },
    hidesTabBar: true,
  };

  readonly view: Observable<SettingsFrameView> = inject(AccountService).account.pipe(
    map((account) => {
      // A page with isFor stays out until the account is there and passes the test; one without it
      // is listed at once.
      const pages = settingsPages.filter(({ isFor }) => !isFor || (!!account && isFor(account)));
      const itemsOf = (group: SettingsPage['group']) => pages.filter((page) => page.group === group).map((page) => this.item(page));
      return { header: this.header, page: this.page, menu: groups.map(([group, title]) => ({ title, items: itemsOf(group) })) };
    }),
  );

  handle(event: SettingsFrameEvent): void {
    switch (event.type) {
      case 'OPEN':
        return void event.page.open(this.routes);
      case 'BACK':
        // Without a history, as after a change of the language, the list is above the page.
        return void this.history.up(() => this.routes.gotoIndex());
    }
  }

  private item(page: SettingsPage): SettingsMenuItem {
    const { label, icon } = page;
    // Compares the objects themselves, which works because the menu and the open page both come
    // from settingsPages.
    return { label, icon, isActive: page === this.page, event: { type: 'OPEN', page } };
  }
}
