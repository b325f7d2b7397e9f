/*
 * Takes the path with which a provider returns to the phone app and turns it into a screen. The
 * browser tab is closed first, then `finish` checks the path, sends its query to the server
 * together with the return token from `OAuthLoginService`, and derives a place from the link in
 * the reply. If one of the checks in `finish` fails, a popup is shown instead of a new screen.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { placeInApp } from '@core/links/place-in-app';
import { log } from '@core/log/logger';
import { NativeInAppBrowserService } from '@core/phone-shell/native-in-app-browser.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { errorTextOf, refusalWords, UserError } from '@core/requests/refusal';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import { oAuthReturnApi } from '@core/session/o-auth-return.api';
import { UIRouter } from '@uirouter/angular';
import { firstValueFrom } from 'rxjs';
import { ONBOARDING_STATE } from '../onboarding/onboarding-state';
import { AppLinkService } from './app-link.service';

/** Completes the logins at external providers that `OAuthLoginService` started in the phone app. */
@Injectable({ providedIn: 'root' })
export class OAuthAppCallbackService {
  private readonly api = inject(HttpApiCallService);
  private readonly config = inject(ConfigService);
  private readonly browser = inject(NativeInAppBrowserService);
  private readonly oAuthLogin = inject(OAuthLoginService);
  private readonly appLinks = inject(AppLinkService);
  private readonly router = inject(UIRouter);
  private readonly injector = inject(Injector);

  /** Handles the provider's callback path, such as "/google?state=…&code=…". A failure is shown to the user. */
  async receiveCallback(path: string): Promise<void> {
    // A tab that cannot be closed is only logged, since the login can still be completed.
    await this.browser.closeBrowserTab().catch((error) => log.error('cannot close the tab of the login:', error));
    try {
      const place = await this.finish(path);
      // Who connects a calendar during the questions stays there, with the answers.
      if (this.router.globals.current.name !== ONBOARDING_STATE) await this.appLinks.open('CustomUrl: route to state', place);
    } catch (error) {
      log.error('the login at a provider failed:', error);
      // Loaded only when a login has failed.
      const { ErrorNotificationService } = await import('@ui-kit/error-notification/error-notification.service');
      void this.injector.get(ErrorNotificationService).showErrorPopup(errorTextOf(error));
    }
  }

  /** Returns the place in the app to open next. */
  private async finish(path: string): Promise<string> {
    // For "/google?state=a&code=b#x" this gives `google` and `state=a&code=b`. A path that does
    // not match gives an empty list, so `provider` is undefined and the next check throws.
    const [, provider, query] = /^\/([^/?]+)\?([^#]*)/.exec(path) ?? [];
    if (!provider || ![...this.oAuthLogin.providers.values()].some(({ key }) => key === provider))
      throw new Error('unknown oauth provider');
    // Without a token the callback belongs to no login that was begun here, and nothing is sent to
    // the server.
    const returnToken = this.oAuthLogin.takeReturnToken();
    if (!returnToken) throw new Error('this login was not begun here');
    const reply = await firstValueFrom(this.api.getJson(oAuthReturnApi(provider, `${query}&returnToken=${returnToken}`)));
    if (!reply.success) throw new UserError(refusalWords(reply));
    const place = placeInApp(reply.linkUrl, this.config);
    if (!place) throw new Error('the login leads nowhere in the app');
    return place;
  }
}
