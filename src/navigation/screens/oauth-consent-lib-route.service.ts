import { inject, Injectable } from '@angular/core';
import { type OAuth2Request, toBase64Url } from '@core/hyperlinks/hyperlink.api';
import { plainArguments, routeState } from '../states/route-kind';
import { Screen } from './screen';
import { ScreenService } from './screen.service';

export const oAuthConsentScreens = {
  consent: new Screen(routeState(plainArguments('request')), 'oauth-consent-lib.consent', '/oauth/:request', {
    title: $localize`:@@screens.oauth_consent:Access to your account`,
  }),
};

/** Opens the screen that asks the user whether another site may access the account. */
@Injectable({ providedIn: 'root' })
export class OAuthConsentLibRouteService {
  private readonly screens = inject(ScreenService);

  /** The URL holds the request as Base64 of its JSON. */
  gotoOAuth2Consent({ state, responseType, clientId, redirectUrl, scope }: OAuth2Request): Promise<void> {
    const request: OAuth2Request = { state, responseType, clientId, redirectUrl, scope };
    return this.screens.open(oAuthConsentScreens.consent, toBase64Url(JSON.stringify(request)));
  }
}
