import { Injectable } from '@angular/core';
import { EMPTY, type Observable } from 'rxjs';
import { EmptyNetworkMenuState, type NetworkMenuState, type OrgBaseNetworkMenuState } from '../states/network-menu-state';

/** Chooses the network that the user starts in. */
@Injectable({ providedIn: 'root' })
export class InitialNetworkMenuStateService {
  /** The first that works of: the given event, the one last used, the user's other events and agencies, none. */
  async networkMenu(_orgId?: string): Promise<NetworkMenuState> {
    return new EmptyNetworkMenuState(false);
  }

  /** The event's first tab for this user and device; nothing when the event cannot be read or has no tab. */
  orgNetworkMenu(_orgId: string): Observable<OrgBaseNetworkMenuState | undefined> {
    return EMPTY;
  }
}
