import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { LoginService } from '@core/session/login.service';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { combineLatest, distinctUntilChanged, firstValueFrom, map, type Observable } from 'rxjs';
import { AgencyNetworkMenuState, EmptyNetworkMenuState, OrgBaseNetworkMenuState, OrgNetworkMenuState } from '../states/network-menu-state';
import { SidebarItem } from '../states/route-enums';
import { routeIds } from '../states/route-ids';
import type { RouteParams } from '../states/route-state';
import { InitialNetworkMenuStateService } from './initial-network-menu-state.service';
import { MenuFacade } from './menu.facade';

/** Has no chats with people, but those of sessions and exhibitors. */
const visitor = { accountId: '', profileId: '' };

/** The ids of the entities on the current screen; undefined where the route has none. */
@Injectable({ providedIn: 'root' })
export class MenuService {
  private readonly menu = inject(MenuFacade);
  private readonly login = inject(LoginService);
  private readonly initial = inject(InitialNetworkMenuStateService);

  /** The event that the user is in, also while visiting the inbox. */
  readonly orgId: Observable<string | undefined> = combineLatest([this.menu.network, this.menu.routeInstance]).pipe(
    map(([network, route]) => route?.networkOrgId() ?? (network instanceof OrgBaseNetworkMenuState ? network.orgId : undefined)),
    distinctUntilChanged(),
  );
  readonly agencyMenu: Observable<AgencyNetworkMenuState | undefined> = this.menu.network.pipe(
    map((network) => (network instanceof AgencyNetworkMenuState ? network : undefined)),
    distinctUntilChanged(),
  );
  readonly agencyId = this.agencyMenu.pipe(
    map((menu) => menu?.agencyId),
    distinctUntilChanged(),
  );
  readonly orgEventId = this.id(routeIds.orgEventId);
  readonly orgVendorId = this.id(routeIds.orgVendorId);
  readonly orgProfileId = this.id(routeIds.orgProfileId);
  readonly orgCatalogId = this.id(routeIds.orgCatalogId);
  readonly orgPostId = this.id(routeIds.orgPostId);

  readonly chatId: Observable<ChatId | undefined> = this.menu.routeInstance.pipe(
    map((route) => {
      const { jwt } = this.login;
      try {
        return route?.state.chatId(jwt && 'profileId' in jwt ? jwt : visitor, route.params);
      } catch (error) {
        log.error('the address names no chat:', error); // caught so that the stream continues
        return undefined;
      }
    }),
    distinctUntilChanged(),
  );

  /** Chooses a network when no route has done so; the menus call it when they appear. */
  async initNetworkMenuIfNecessary(): Promise<void> {
    const [network, route] = await firstValueFrom(combineLatest([this.menu.network, this.menu.routeInstance]));
    if (!(network instanceof EmptyNetworkMenuState && network.isLoading)) return;
    const orgId = route?.params.orgId;
    const isInvitation = orgId && route?.state.sidebarItem === SidebarItem.INVITE;
    this.menu.setInitialNetwork(isInvitation ? new OrgNetworkMenuState(orgId, OrgMenuState.ADMIN) : await this.initial.networkMenu(orgId));
  }

  private id<T>(read: (params: RouteParams) => T | undefined): Observable<T | undefined> {
    return this.menu.routeInstance.pipe(
      map((route) => route && read(route.params)),
      distinctUntilChanged(),
    );
  }
}
