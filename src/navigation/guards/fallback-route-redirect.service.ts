import { inject, Injectable } from '@angular/core';
import { UIRouter } from '@uirouter/angular';
import { UrlParseService } from '../hyperlinks/url-parse.service';
import { HomeLibRouteService } from '../screens/home-lib-route.service';
import { LoginSigninLibRouteService } from '../signin/login-signin-lib-route.service';

/**
 * Redirects URLs that match no screen. Here the ways of links part: `HyperlinkService` opens those with a token of the backend, `OldLinkService` those
 * of older e-mails and of older versions of the app.
 */
@Injectable({ providedIn: 'root' })
export class FallbackRouteRedirectService {
  private readonly home = inject(HomeLibRouteService);
  private readonly urls = inject(UrlParseService);
  private readonly signin = inject(LoginSigninLibRouteService);
  private readonly router = inject(UIRouter);

  /** `search` has the values of the query as they stand in the URL. */
  async go(path: string, search: Readonly<Record<string, unknown>> = {}): Promise<void> {
    if (path === '' || path === '/') return this.home.gotoRoot();
    if (path.startsWith('/action/')) return this.home.gotoHyperlinkAction(path.slice('/action/'.length));
    // An external login provider appends this to the URL.
    if (path === '/_=_') return void (await this.signin.gotoTicketMenu());
    if (path.startsWith('/onboard/login')) return void (await this.signin.gotoLoginEmail());
    const link = this.urls.parse(path);
    if (link) return this.home.gotoHyperlinkAction(link.hyperlink, link.locale);

    const query = Object.entries(search).map(([name, value]) => `${name}=${value}`);
    const address = [path, ...(query.length ? [query.join('&')] : [])].join('?');
    const [, place] = /^\/app(?:\/ngx(?:-fullscreen)?)?(\/.*|)$/.exec(address) ?? [];
    return place === undefined ? this.home.gotoOldLink(address) : this.openInstead(place);
  }

  /** Older versions of the app had a prefix before each URL. */
  private openInstead(place: string): void {
    const { urlService } = this.router;
    urlService.url(place || '/', true);
    urlService.sync();
  }
}
