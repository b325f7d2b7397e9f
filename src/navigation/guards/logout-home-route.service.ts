import { Injectable } from '@angular/core';

/** The home of somebody who is not logged in. */
@Injectable({ providedIn: 'root' })
export class LogoutHomeRouteService {
  async goLogoutHome(): Promise<void> {
    // follows
  }
}
