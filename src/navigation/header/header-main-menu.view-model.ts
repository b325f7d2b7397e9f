/*
 * Gathers what the header shows into one stream and turns the events of the header into
 * navigation. For the current event it first looks up the visitor's access configuration, which is
 * false where none applies, and then combines the bar of the upper row with the tabs of the lower
 * one. A part that is switched off still emits an empty value, because the combined stream waits
 * for both. Events take the opposite way, through handle, and show in the view only when the
 * services behind it emit again.
 */
import { inject, Injectable } from '@angular/core';
import { RegistrationOption } from '@core/session/claims.api';
import { LoginService } from '@core/session/login.service';
import { AccountService } from '@repositories/account/account.service';
import type { OrgAnonConfigModel } from '@repositories/anon-config/anon-config.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { personPhoto } from '@repositories/org-profile/person';
import { OrganizationService } from '@repositories/organization/organization.service';
import { WhitelabelConfigService } from '@repositories/whitelabel/whitelabel-config.service';
import { UIRouter } from '@uirouter/angular';
import { combineLatest, map, type Observable, of, switchMap } from 'rxjs';
import { AvailableOrgMenuService } from '../menu/available-org-menu.service';
import { CurrentNetworkService } from '../menu/current-network.service';
import { RecentNetworksFacade } from '../menu/recent-networks.facade';
import { MenuFacade } from '../menu/menu.facade';
import { MenuService } from '../menu/menu.service';
import { NetworkSwitchService } from '../menu/network-switch.service';
import { openTab } from '../menu/open-tab';
import type { OrgMenuItem } from '../menu/org-menu-items';
import { OrgMenuRouteService } from '../menu/org-menu-route.service';
import { OnboardLibRouteService } from '../onboarding/onboard-lib-route.service';
import { LoginCodeLibRouteService } from '../screens/login-code-lib-route.service';
import { OrgSelectLibRouteService } from '../screens/org-select-lib-route.service';
import { VendorLibRouteService } from '../screens/vendor-lib-route.service';
import { OrgAnonRegistrationService } from '../signin/org-anon-registration.service';
import { EmptyNetworkMenuState } from '../states/network-menu-state';
import { UserMenuState } from '../states/route-enums';
import { type HeaderBar, type HeaderEvent, type HeaderUser, type HeaderView, tabsOf } from './header-view';
import { ShortcutsService } from './shortcuts.service';

/**
 * Not provided in root: the component that shows the header provides it, so each header has its
 * own.
 */
@Injectable()
export class HeaderMainMenuViewModel {
  private readonly router = inject(UIRouter);
  private readonly login = inject(LoginService);
  private readonly menu = inject(MenuFacade);
  private readonly place = inject(MenuService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly orgMenus = inject(AvailableOrgMenuService);
  private readonly accounts = inject(AccountService);
  private readonly organizations = inject(OrganizationService);
  private readonly current = inject(CurrentNetworkService);
  private readonly shortcuts = inject(ShortcutsService);
  private readonly recent = inject(RecentNetworksFacade);
  private readonly networkLists = inject(OrgSelectLibRouteService);
  private readonly networkSwitch = inject(NetworkSwitchService);
  private readonly tabRoutes = inject(OrgMenuRouteService);
  private readonly onboarding = inject(OnboardLibRouteService);
  private readonly exhibitors = inject(VendorLibRouteService);
  private readonly codes = inject(LoginCodeLibRouteService);
  private readonly registration = inject(OrgAnonRegistrationService);
  /**
   * Read once. It decides both on which side the list of networks opens on a phone and whether the
   * network stands at the end of the bar. Without a whitelabel configuration it is LEFT.
   */
  private readonly networkPlacement = inject(WhitelabelConfigService).whitelabel?.switcherPosition ?? 'LEFT';

  /** For visitors without an account, their access configuration decides which parts are shown. */
  readonly view: Observable<HeaderView> = this.place.orgId.pipe(
    this.access.orgAnonConfigOrFalse(),
    switchMap((wayIn) =>
      combineLatest({
        bar: wayIn && !wayIn.isMainMenuEnabled ? of(undefined) : this.bar(wayIn),
        tabs: wayIn && !wayIn.isOrgMenuEnabled ? of([]) : this.tabs(wayIn),
      }),
    ),
  );

  constructor() {
    void this.place.initNetworkMenuIfNecessary();
  }

  /**
   * Each event leads to one service, whose promise is returned, so the caller can wait for it or
   * see it fail.
   */
  async handle(event: HeaderEvent): Promise<void> {
    switch (event.type) {
      case 'OPEN_TAB':
        return openTab(this.router, () => this.tabRoutes.gotoNetworkMenu(event.networkMenu));
      case 'CHOOSE_NETWORK':
        return this.networkLists.openMobile(this.networkPlacement);
      case 'LIST_NETWORKS':
        return this.networkLists.openDesktop(event.element, event.networks);
      case 'SWITCH_TO_ORG':
        return this.networkSwitch.switchToOrg(event.orgId);
      case 'SWITCH_TO_AGENCY':
        return this.networkSwitch.switchToAgency(event.agencyId, event.orgId);
      case 'REMOVE_ORG':
        return this.recent.removeRecentlyUsedOrg(event.orgId);
      case 'EDIT_PROFILE':
        return this.onboarding.gotoEditProfile(event.orgId);
      case 'OPEN_EXHIBITOR':
        return this.exhibitors.gotoDetail(event.orgVendorId, event.role);
      case 'JOIN':
        return this.codes.gotoAddCode();
      case 'REGISTER':
        // The address of the wanted tab is awaited first, because the registration gets it as the
        // place to lead back to.
        return this.registration.handleRegistrationOption(event.orgAnonConfigId, await this.tabRoutes.addressOf(event.networkMenu));
      case 'LOG_IN':
        return this.registration.askForLogin();
    }
  }

  /**
   * The configuration is false for users to whom no visitor access applies, and then no
   * registration is offered. Otherwise its id is passed on, unless its option is NONE.
   */
  private bar(wayIn: OrgAnonConfigModel | false): Observable<HeaderBar> {
    // Read anew whenever the access configuration emits, not followed in between.
    const isLoggedIn = this.login.isLoggedIn();
    // Without a login, the user is a stream with one undefined value: a stream that never emits
    // would hold back the whole bar. Joining with a code is offered only to somebody logged in
    // whose network menu is empty and has finished loading, so the offer does not flash up during
    // the start.
    return combineLatest([this.menu.network, this.current.network, isLoggedIn ? this.user() : of(undefined)]).pipe(
      map(([menu, network, user]) => ({
        network,
        isNetworkAtEnd: this.networkPlacement === 'RIGHT',
        canJoin: isLoggedIn && menu instanceof EmptyNetworkMenuState && !menu.isLoading,
        user,
        registration: wayIn && wayIn.registrationOption !== RegistrationOption.NONE ? wayIn.getId() : undefined,
      })),
    );
  }

  /**
   * Emits once the account, the menu and both lists of shortcuts have each emitted. An account
   * that is still undefined counts as an empty person, so the photo is worked out without it and
   * follows later.
   */
  private user(): Observable<HeaderUser> {
    const { networks, pages } = this.shortcuts;
    return combineLatest([this.accounts.account, this.menu.user, networks, pages]).pipe(
      map(([account, menu, networks, pages]) => ({ photo: personPhoto(account ?? {}, true), menu, networks, pages })),
    );
  }

  /**
   * Passes undefined on while the items are unknown, so that the header can tell this from an
   * event without tabs.
   */
  private tabs(wayIn: OrgAnonConfigModel | false): Observable<HeaderView['tabs']> {
    // Outside of an event there are no tabs, which is known at once. On a change of event, the
    // items of the former one are dropped.
    const items = this.place.orgId.pipe(switchMap((orgId) => (orgId ? this.tabsOfEvent(orgId) : of([]))));
    // The network serves to mark the current tab only while the user menu is in its ORG state; in
    // other states tabsOf gets undefined for it. Visitors' tabs also get the id of their access
    // configuration.
    return combineLatest([items, this.menu.network, this.menu.user]).pipe(
      map(
        ([items, network, user]) =>
          items && tabsOf(items, user === UserMenuState.ORG ? network : undefined, wayIn ? wayIn.getId() : undefined),
      ),
    );
  }

  /** Emits an empty list if the event is closed to the user or cannot be read, and undefined until that is known. */
  private tabsOfEvent(orgId: string): Observable<readonly OrgMenuItem[] | undefined> {
    // The event is read beside the permissions because it can settle the matter when these are
    // still undefined.
    return combineLatest([this.organizations.organizationModel(orgId, true), of(orgId).pipe(this.access.permissions())]).pipe(
      switchMap(([event, access]) => {
        // Visible access leads to the items of the menu, followed until the event or the
        // permissions change. Access that is not visible gives an empty list, and so does missing
        // access if the event is there but not normal. With neither, or with a normal event whose
        // access is still undefined, the answer stays undefined.
        if (access?.isVisible) return this.orgMenus.orgMenuFor(of(orgId)).pipe(map(({ array }) => array));
        return of(access || (event && !event.isNormal()) ? [] : undefined);
      }),
    );
  }
}
