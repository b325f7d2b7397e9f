import { Injectable } from '@angular/core';

/** Opens what an address stands for that no screen has. */
@Injectable({ providedIn: 'root' })
export class FallbackRouteRedirectService {
  async go(_path: string): Promise<void> {
    // follows
  }
}
