import { Injectable } from '@angular/core';
import type { NetworkMenuState } from '../states/network-menu-state';

/** Opens the screen of a tab. */
@Injectable({ providedIn: 'root' })
export class OrgMenuRouteService {
  async gotoNetworkMenu(_networkMenu: NetworkMenuState): Promise<void> {
    // follows
  }
}
