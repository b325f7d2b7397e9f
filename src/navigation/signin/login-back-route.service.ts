import { Location } from '@angular/common';
import { inject, Injectable, Injector } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { LoginService } from '@core/session/login.service';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { LoginSigninLibRouteService } from './login-signin-lib-route.service';

/** Back navigation for the buttons of the sign-in screens; the browser's back button does the same. */
@Injectable({ providedIn: 'root' })
export class LoginBackRouteService {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly routes = inject(LoginSigninLibRouteService);
  private readonly login = inject(LoginService);
  private readonly injector = inject(Injector);
  /** The URLs of the visited sign-in screens, including the current one. */
  private readonly addresses: string[] = this.router.navigated ? [this.router.url] : [];

  constructor() {
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationEnd) this.follow(event.urlAfterRedirects);
    });
  }

  /** Goes to the previous screen. If the user came from outside, goes home, or to the first sign-in screen before the login. */
  goBack(): void {
    if (!this.maybeGoBack())
      void (this.login.isLoginFull() ? this.injector.get(HomeLibRouteService).gotoRoot() : this.routes.gotoTicketMenu());
  }

  /** Returns whether there was a screen to go back to. */
  maybeGoBack(): boolean {
    const canGoBack = this.canGoBack();
    if (canGoBack) this.location.back();
    return canGoBack;
  }

  canGoBack(): boolean {
    return this.addresses.length > 1;
  }

  /** Called by screens that only redirect, before they do so. It also removes a link's token from the browser's history. */
  async doNotGoBackToCurrentState(): Promise<void> {
    await new Promise((resolve) => setTimeout(resolve)); // until the routers have settled on the screen
    this.addresses.pop();
    this.location.replaceState('/');
  }

  private follow(address: string): void {
    if (address === this.addresses.at(-2)) this.addresses.pop();
    else if (address !== this.addresses.at(-1)) this.addresses.push(address);
  }
}
