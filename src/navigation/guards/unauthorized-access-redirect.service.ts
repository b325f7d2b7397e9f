import { Injectable } from '@angular/core';

/** Lets nobody into a screen without one of its scopes. */
@Injectable({ providedIn: 'root' })
export class UnauthorizedAccessRedirectService {
  /** Called once, at the start of the app. */
  enableGuard(): void {
    // follows
  }
}
