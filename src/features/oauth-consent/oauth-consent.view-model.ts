/*
 * Turns the encoded request in the screen's parameters into a stream of views, and carries out the
 * user's answer. The request is decoded once, at construction; if that fails, the stream holds a
 * single error and the backend is not asked. Otherwise the view starts with the grants alone and
 * gains either the site or an error when the reply comes. The ALLOW event brings that site back,
 * and the address to leave for is built from it.
 */
import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { fromBase64Url, type OAuth2Request } from '@core/hyperlinks/hyperlink.api';
import { ExternalLinkService } from '@core/links/external-link.service';
import { log } from '@core/log/logger';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { invalidLink, refusalWords } from '@core/requests/refusal';
import { LoginService } from '@core/session/login.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { oAuthConsentScreens } from '@navigation/screens/oauth-consent-lib-route.service';
import { InitialRouteService } from '@navigation/startup/initial-route.service';
import { map, type Observable, of, shareReplay, startWith } from 'rxjs';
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
  private readonly api = inject(HttpApiCallService);
  private readonly isPhoneApp = inject(ConfigService).isNativeShell;
  private readonly email = inject(LoginService).email() ?? '';
  /** Undefined if it cannot be read. */
  private readonly request = read(injectScreen(oAuthConsentScreens.consent).params.request);

  /**
   * Must stay below the other fields: ask() runs while this one is initialised, and uses the api,
   * the email and the request. Both branches emit at once on subscription, which the component
   * relies on.
   */
  readonly view: Observable<OAuthConsentView> = this.request
    ? this.ask(this.request)
    : of({ email: this.email, grants: [], error: invalidLink });

  async handle(event: OAuthConsentEvent): Promise<void> {
    // Awaited, so that the link is opened before the phone app goes home. In a browser, ALLOW ends
    // with this line.
    if (event.type === 'ALLOW') await this.links.navigateTo(this.answerTo(event.site));
    // The phone app stays open behind the browser, and has nothing left to ask.
    if (event.type === 'CANCEL' || this.isPhoneApp) await this.home.go();
  }

  private ask(request: OAuth2Request): Observable<OAuthConsentView> {
    const scopes = request.scope.split(' ');
    // The map sets the order, not the request: 'PROFILE EMAIL' still lists the text about the
    // email address first.
    const asked = { email: this.email, grants: [...grants].flatMap(([scope, text]) => (scopes.includes(scope) ? [text] : [])) };
    return this.api.post(oauthApi.status, request).pipe(
      map((reply) => ({ ...asked, ...(reply.success ? { site: reply } : { error: refusalWords(reply) }) })),
      startWith(asked),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
  }

  /** The address of the site, with its own query, the code, and what it has sent to recognise its request. */
  private answerTo({ redirectUrl, authorizationCode }: OAuthStatusJson): string {
    const address = new URL(redirectUrl);
    // Replaces a parameter of the same name and keeps the others: a query of lang=da becomes
    // lang=da&code=…&state=….
    address.searchParams.set('code', authorizationCode);
    // The request is present here, because a site reaches the view only through ask().
    address.searchParams.set('state', this.request!.state);
    return address.href;
  }
}

/**
 * Bad encoding and bad JSON both end in the catch, so the caller gets undefined and not an
 * exception.
 */
function read(text: string): OAuth2Request | undefined {
  try {
    const request = JSON.parse(fromBase64Url(text)) as OAuth2Request;
    return { ...request, scope: request.scope ?? '' };
  } catch {
    log.error('the request for access cannot be read');
    return undefined;
  }
}
