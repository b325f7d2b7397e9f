import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { LoginSigninLibRouteService } from './login-signin-lib-route.service';

/** Back inside the sign-in, for the buttons of its screens; the browser's own button does the same. */
@Injectable({ providedIn: 'root' })
export class LoginBackRouteService {
  private readonly location = inject(Location);
  private readonly routes = inject(LoginSigninLibRouteService);

  /** To the screen before this one; who came from outside gets to the first screen of the sign-in. */
  goBack(): void {
    if (!this.maybeGoBack()) void this.routes.gotoTicketMenu();
  }

  /** Answers whether there was a screen to go back to. */
  maybeGoBack(): boolean {
    const canGoBack = this.canGoBack();
    if (canGoBack) this.location.back();
    return canGoBack;
  }

  canGoBack(): boolean {
    return false;
  }

  /** For screens that only pass the user on. */
  doNotGoBackToCurrentState(): void {
    this.location.replaceState('/');
  }
}
