import { inject, Injectable } from '@angular/core';
import { AbsoluteUrlService } from '../config/absolute-url.service';
import { ConfigService } from '../config/config.service';
import { DEPLOYMENT } from '../config/deployment';
import { Hyperlink } from '../hyperlinks/hyperlink.api';
import { Locale } from '../locale/locale.api';
import { LocaleService } from '../locale/locale.service';
import { NativeInAppBrowserService } from '../phone-shell/native-in-app-browser.service';
import { StorageService } from '../storage/storage.service';
import { loginProviders, LoginVia } from './login-via.api';
import { ReloadService } from './reload.service';

const RETURN_TOKEN_KEY = 'Mivora-login-return';

@Injectable({ providedIn: 'root' })
export class OAuthLoginService {
  private readonly absoluteUrl = inject(AbsoluteUrlService);
  private readonly config = inject(ConfigService);
  private readonly locale = inject(LocaleService);
  private readonly browser = inject(NativeInAppBrowserService);
  private readonly reload = inject(ReloadService);
  private readonly storage = inject(StorageService);

  readonly providers = loginProviders(inject(DEPLOYMENT));

  /** Whether `loginVia` has a provider's page to open. */
  canLoginVia(loginVia: LoginVia): boolean {
    return !!this.providers.get(loginVia)?.key;
  }

  /** Leaves the app for the login page of an outside provider, which sends the user back logged in. */
  async loginVia(loginVia: LoginVia, orgId?: string, hyperlink?: Hyperlink): Promise<void> {
    const provider = this.providers.get(loginVia)?.key;
    if (!provider) throw new Error(`no oauth provider for ${loginVia}`);

    const { isNativeShell, target } = this.config;
    const query = new URLSearchParams({
      ...(isNativeShell && { app: target }),
      contact: 'false',
      calendar: 'false',
      incremental: 'false',
      locale: Locale.toJson(this.locale.locale),
      ...(hyperlink && { hyperlink: hyperlink.token }),
      ...(isNativeShell && { returnToken: this.makeReturnToken() }),
    });
    const path = ['/ext', provider, 'login', ...(orgId ? [encodeURIComponent(orgId)] : [])].join('/');
    const address = this.absoluteUrl.uriFor(`${path}?${query}`);

    if (isNativeShell) await this.browser.openInBrowserTab(address);
    else this.reload.load(address);
  }

  /**
   * The one-time token that the backend requires when a login returns to the phone app. Other apps can forge or intercept the return
   * URL, but only the device that began the login has this token.
   */
  takeReturnToken(): string | undefined {
    const token = this.storage.get(RETURN_TOKEN_KEY);
    this.storage.del(RETURN_TOKEN_KEY);
    return token;
  }

  private makeReturnToken(): string {
    const token = crypto.getRandomValues(new Uint32Array(4)).join('-');
    this.storage.set(RETURN_TOKEN_KEY, token);
    return token;
  }
}
