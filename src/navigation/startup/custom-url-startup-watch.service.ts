import { inject, Injectable, Injector } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { log } from '@core/log/logger';
import { NativeCustomUrlSchemeService } from '@core/phone-shell/native-custom-url-scheme.service';
import { AppLinkService } from './app-link.service';

/**
 * Handles URLs of the app's own scheme: "mivora://app/…" opens a place in the app, "mivora://oauth2redirect/…" is the callback of an
 * external login.
 */
@Injectable({ providedIn: 'root' })
export class CustomUrlStartupWatchService {
  private readonly native = inject(NativeCustomUrlSchemeService);
  private readonly appLinks = inject(AppLinkService);
  private readonly injector = inject(Injector);

  /** To be called once, at the start. */
  watchForCustomUrls(): void {
    this.native.customUrl.subscribe((address) => void this.debugOpenCustomUrl(address));
  }

  /** Simulates the phone opening the app with this URL. */
  async debugOpenCustomUrl(address: string): Promise<void> {
    const [, host, path = ''] = /^mivora:\/\/(app|oauth2redirect)(\/.*)$/.exec(address) ?? [];
    if (!host) return log.debug('ignoring an address of the own scheme');
    if (host === 'app') await this.appLinks.open('CustomUrl: route to state', path);
    else {
      const { OAuthAppCallbackService } = await importWhenConnected(() => import('./o-auth-app-callback.service'));
      await this.injector.get(OAuthAppCallbackService).receiveCallback(path);
    }
    this.native.markAsHandled();
  }
}
