import type { Injector } from '@angular/core';
import { PhoneOverlayService } from './phone-overlay.service';

/** Starts after the login: a call can come in on any screen. */
export function watchCalls(injector: Injector): void {
  injector.get(PhoneOverlayService).watchForCalls();
}
