import { inject, Injectable } from '@angular/core';
import { UrlParseService } from '../hyperlinks/url-parse.service';
import { HomeLibRouteService, HYPERLINK_ACTION_STATE } from '../screens/home-lib-route.service';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';

/** Redirects URLs that match no screen. */
@Injectable({ providedIn: 'root' })
export class FallbackRouteRedirectService {
  private readonly home = inject(HomeLibRouteService);
  private readonly urls = inject(UrlParseService);
  private readonly signin = inject(LoginSigninLibRouteService);

  async go(path: string): Promise<void> {
    if (path === '' || path === '/') return this.home.gotoRoot();
    if (path.startsWith('/action/')) return this.home.gotoHyperlinkAction(path.slice('/action/'.length));
    // An external login provider appends this to the URL.
    if (path === '/_=_') return void (await this.signin.gotoTicketMenu());
    if (path.startsWith('/onboard/login')) return void (await this.signin.gotoLoginEmail());
    const link = this.urls.parse(path);
    if (link?.name !== HYPERLINK_ACTION_STATE) return this.home.gotoInvalid();
    return this.home.gotoHyperlinkAction(link.params.hyperlink, link.params.locale);
  }
}
