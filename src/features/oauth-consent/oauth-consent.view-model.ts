import { inject, Injectable } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { fromBase64Url, type OAuth2Request } from '@core/hyperlinks/hyperlink.api';
import { ExternalLinkService } from '@core/links/external-link.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { oAuthConsentScreens } from '@navigation/screens/oauth-consent-lib-route.service';
import { InitialRouteService } from '@navigation/startup/initial-route.service';
import { map, type Observable, shareReplay, startWith } from 'rxjs';
import { oauthApi, type OAuthStatusJson } from './oauth-consent.api';

export interface OAuthConsentView {
  readonly email: string;
  /** What the site asks for. */
  readonly grants: readonly string[];
  /** Absent while it loads, and after a failure. */
  readonly site?: OAuthStatusJson;
  readonly error?: string;
}

export type OAuthConsentEvent = { readonly type: 'CANCEL' } | { readonly type: 'ALLOW'; readonly site: OAuthStatusJson };

/** In the order of the screen. */
const grants = new Map([
  ['EMAIL', $localize`:@@oauth.scope.email:See your email address`],
  ['PROFILE', $localize`:@@oauth.scope.profile:See your public profile: your name, company name and job title, and profile photo`],
]);

@Injectable()
export class OAuthConsentViewModel {
  private readonly links = inject(ExternalLinkService);
  private readonly home = inject(InitialRouteService);
  private readonly request = JSON.parse(fromBase64Url(injectScreen(oAuthConsentScreens.consent).params.request)) as OAuth2Request;
  private readonly asked = {
    email: inject(LoginService).email() ?? '',
    grants: [...grants].flatMap(([scope, text]) => (this.request.scope.split(' ').includes(scope) ? [text] : [])),
  };

  readonly view: Observable<OAuthConsentView> = inject(HttpApiCallService)
    .post(oauthApi.status, this.request)
    .pipe(
      map((reply) => ({ ...this.asked, ...(reply.success ? { site: reply } : { error: linkErrorText(reply) }) })),
      startWith(this.asked),
      shareReplay({ bufferSize: 1, refCount: true }),
    );

  handle(event: OAuthConsentEvent): Promise<void> {
    return event.type === 'CANCEL' ? this.home.go() : this.links.navigateTo(this.answerTo(event.site));
  }

  /** The address of the site, with its own query, the code, and what it has sent to recognise its request. */
  private answerTo({ redirectUrl, authorizationCode }: OAuthStatusJson): string {
    const address = new URL(redirectUrl);
    address.searchParams.set('code', authorizationCode);
    address.searchParams.set('state', this.request.state);
    return address.href;
  }
}
