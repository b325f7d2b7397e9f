import { Injectable } from '@angular/core';

/** Leads out of an event that is closed to the user, also when it closes while the user is in it. */
@Injectable({ providedIn: 'root' })
export class OrgRouteGuardService {
  /** Called once, after the start of the app. */
  watchForChanges(): void {
    // follows
  }
}
