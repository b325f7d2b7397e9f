import { Injectable } from '@angular/core';

/** Opens an event. */
@Injectable({ providedIn: 'root' })
export class InitialOrgMenuRouteService {
  /** Opens the first tab of the event. */
  async goto(_orgId: string): Promise<void> {
    // follows
  }

  async gotoAdmin(_orgId: string): Promise<void> {
    // follows
  }
}
