import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, map } from 'rxjs';
import { CurrentNetworkService } from '../menu/current-network.service';
import { MenuFacade } from '../menu/menu.facade';

/** The name of the event to which the screen belongs. Must be called in an injection context. */
export function eventName(): Signal<string | undefined> {
  const { network } = inject(CurrentNetworkService);
  const name = combineLatest([network, inject(MenuFacade).routeInstance]).pipe(
    map(([it, route]) => (route?.networkOrgId() ? it?.name : undefined)),
  );
  return toSignal(name);
}
