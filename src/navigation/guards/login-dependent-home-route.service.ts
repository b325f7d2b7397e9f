import { Injectable } from '@angular/core';

/** The home of whoever uses the app. */
@Injectable({ providedIn: 'root' })
export class LoginDependentHomeRouteService {
  async goHome(): Promise<void> {
    // follows
  }
}
