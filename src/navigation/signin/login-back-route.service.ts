import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { LoginSigninLibRouteService } from './login-signin-lib-route.service';

/** Back inside the sign-in, for the buttons of its screens; the browser's own button does the same. */
@Injectable({ providedIn: 'root' })
export class LoginBackRouteService {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly routes = inject(LoginSigninLibRouteService);
  /** The screens that lie behind the user, and the one that shows. */
  private readonly addresses: string[] = this.router.navigated ? [this.router.url] : [];

  constructor() {
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationEnd) this.follow(event.urlAfterRedirects);
    });
  }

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
    return this.addresses.length > 1;
  }

  /** For screens that only pass the user on, before they do so. It also takes a link's token out of the browser's history. */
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
