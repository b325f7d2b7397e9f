import { Injectable } from '@angular/core';
import { BehaviorSubject, distinctUntilChanged, map, Observable } from 'rxjs';
import type { MapRoute } from '../states/map-route';
import { EmptyNetworkMenuState, type NetworkMenuState } from '../states/network-menu-state';
import { MobileMenuState, UserMenuState } from '../states/route-enums';
import type { RouteInstance } from '../states/route-state';

interface Menus {
  readonly user: UserMenuState;
  readonly mobile: MobileMenuState;
  readonly network: NetworkMenuState;
  readonly mapRoute?: MapRoute;
  readonly routeInstance?: RouteInstance;
}

/** Where the user is, for the menus: they never look at the router. */
@Injectable({ providedIn: 'root' })
export class MenuFacade {
  private readonly menus = new BehaviorSubject<Menus>({
    user: UserMenuState.NONE,
    mobile: MobileMenuState.NONE,
    network: new EmptyNetworkMenuState(true),
  });

  readonly user: Observable<UserMenuState> = this.select('user');
  readonly mobile: Observable<MobileMenuState> = this.select('mobile');
  /** An `EmptyNetworkMenuState` with `isLoading` until a network has been chosen. */
  readonly network: Observable<NetworkMenuState> = this.select('network');
  readonly mapRoute: Observable<MapRoute | undefined> = this.select('mapRoute');
  readonly routeInstance: Observable<RouteInstance | undefined> = this.select('routeInstance');

  /** What a route does not say stays as it is: whoever visits the inbox stays in the event. */
  routeStateUpdated(routeInstance: RouteInstance): void {
    const { value } = this.menus;
    this.menus.next({ ...value, routeInstance });
  }

  private select<K extends keyof Menus>(key: K): Observable<Menus[K]> {
    return this.menus.pipe(
      map((menus) => menus[key]),
      distinctUntilChanged(),
    );
  }
}
