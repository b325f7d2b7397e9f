import { inject, Injectable } from '@angular/core';
import { Locale } from '@core/locale/locale.api';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';

/** Opens what an address stands for that no screen has. */
@Injectable({ providedIn: 'root' })
export class FallbackRouteRedirectService {
  private readonly home = inject(HomeLibRouteService);
  private readonly signin = inject(LoginSigninLibRouteService);

  async go(path: string): Promise<void> {
    if (path === '' || path === '/') return this.home.gotoRoot();
    if (path.startsWith('/action/')) return this.home.gotoHyperlinkAction(path.slice('/action/'.length));
    // Left behind by an outside provider.
    if (path === '/_=_') return void (await this.signin.gotoTicketMenu());
    if (path.startsWith('/onboard/login')) return void (await this.signin.gotoLoginEmail());
    const [, locale, token] = /^\/hyperlink\/(\w*)\/(.*)$/.exec(path) ?? [];
    return token === undefined ? this.home.gotoInvalid() : this.home.gotoHyperlinkAction(token, Locale.getValueOrUndefined(locale));
  }
}
