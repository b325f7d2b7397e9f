import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, distinctUntilChanged, map, type Observable } from 'rxjs';
import { EmptyNetworkMenuState, type NetworkMenuState, OrgBaseNetworkMenuState } from '../states/network-menu-state';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import type { RouteInstance } from '../states/route-state';
import { CurrentOrgStorageService } from './current-org-storage.service';

interface Menus {
  readonly user: UserMenuState;
  readonly mobile: MobileMenuState;
  readonly network: NetworkMenuState;
  readonly routeInstance?: RouteInstance;
}

/** The user's current location, for the menus, which never read the router directly. */
@Injectable({ providedIn: 'root' })
export class MenuFacade {
  private readonly storage = inject(CurrentOrgStorageService);
  private readonly menus = new BehaviorSubject<Menus>({
    user: UserMenuState.NONE,
    mobile: MobileMenuState.NONE,
    network: new EmptyNetworkMenuState(true),
  });

  readonly user: Observable<UserMenuState> = this.select('user');
  readonly mobile: Observable<MobileMenuState> = this.select('mobile');
  /** An `EmptyNetworkMenuState` with `isLoading` until a network has been chosen. */
  readonly network: Observable<NetworkMenuState> = this.select('network');
  readonly routeInstance: Observable<RouteInstance | undefined> = this.select('routeInstance');

  /** Values that the route does not set are kept: opening the inbox does not leave the event. */
  routeStateUpdated(routeInstance: RouteInstance): void {
    const { menuState, mobileMenuState } = routeInstance.state.config;
    const held = this.menus.value;
    this.menus.next({
      user: menuState ?? held.user,
      mobile: mobileMenuState ?? held.mobile,
      network: changed(held.network, routeInstance.networkMenu()),
      routeInstance,
    });
    this.remember(held.network);
  }

  /** Sets the network to start in, unless a route has set one in the meantime. */
  setInitialNetwork(network: NetworkMenuState): void {
    const held = this.menus.value;
    if (!(held.network instanceof EmptyNetworkMenuState && held.network.isLoading)) return;
    this.menus.next({ ...held, network });
    this.remember(held.network);
  }

  private remember(before: NetworkMenuState): void {
    const { network } = this.menus.value;
    if (network !== before && network instanceof OrgBaseNetworkMenuState) this.storage.saveOrgId(network.orgId);
  }

  private select<K extends keyof Menus>(key: K): Observable<Menus[K]> {
    return this.menus.pipe(
      map((menus) => menus[key]),
      distinctUntilChanged(),
    );
  }
}

/** Returns the previous object if the new one is equal. */
function changed<T extends { equals(other: T): boolean }>(held: T, update: T | undefined): T;
function changed<T extends { equals(other: T): boolean }>(held: T | undefined, update: T | undefined): T | undefined;
function changed<T extends { equals(other: T): boolean }>(held: T | undefined, update: T | undefined): T | undefined {
  return update && !(held && update.equals(held)) ? update : held;
}
