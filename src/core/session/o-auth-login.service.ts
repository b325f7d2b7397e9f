import { inject, Injectable } from '@angular/core';
import { AbsoluteUrlService } from '../config/absolute-url.service';
import { ConfigService } from '../config/config.service';
import { DEPLOYMENT } from '../config/deployment';
import type { Hyperlink } from '../hyperlinks/hyperlink.api';
import { emailLinkOf, linkOwner } from '../links/email-link';
import { ExternalLinkService } from '../links/external-link.service';
import { Locale } from '../locale/locale.api';
import { LocaleService } from '../locale/locale.service';
import { NativeInAppBrowserService } from '../phone-shell/native-in-app-browser.service';
import { StorageService } from '../storage/storage.service';
import { AuthPersistenceService } from './auth-persistence.service';
import { AccountJwt } from './jwt';
import { loginProviders, LoginVia } from './login-via.api';
import { ReloadService } from './reload.service';
import { WantedPlaceService } from './wanted-place.service';

const RETURN_TOKEN_KEY = 'Mivora-login-return';

@Injectable({ providedIn: 'root' })
export class OAuthLoginService {
  private readonly absoluteUrl = inject(AbsoluteUrlService);
  private readonly auth = inject(AuthPersistenceService);
  private readonly config = inject(ConfigService);
  private readonly locale = inject(LocaleService);
  private readonly browser = inject(NativeInAppBrowserService);
  private readonly links = inject(ExternalLinkService);
  private readonly reload = inject(ReloadService);
  private readonly storage = inject(StorageService);
  private readonly wanted = inject(WantedPlaceService);

  readonly providers = loginProviders(inject(DEPLOYMENT));

  /** Whether `loginVia` has a provider's page to open. */
  canLoginVia(loginVia: LoginVia): boolean {
    return !!this.providers.get(loginVia)?.key;
  }

  /** Leaves the app for the login page of an outside provider, which sends the user back logged in. */
  async loginVia(loginVia: LoginVia, orgId?: string, hyperlink?: Hyperlink): Promise<void> {
    const { isNativeShell } = this.config;
    const address = this.addressOf(loginVia, orgId, {
      contact: false,
      calendar: false,
      incremental: false,
      locale: Locale.toJson(this.locale.locale),
      ...(hyperlink ? { hyperlink: hyperlink.token } : this.wantedLink()),
      ...(isNativeShell && { returnToken: this.makeReturnToken() }),
    });
    if (isNativeShell) await this.browser.openInBrowserTab(address);
    else this.reload.load(address);
  }

  /** Asks Google to let the logged-in account read the user's contacts or calendar. */
  incrementWithGoogle(contacts: boolean, calendar: boolean): Promise<void> {
    return this.increment(LoginVia.GOOGLE, contacts, calendar);
  }

  /** The same at Microsoft. */
  incrementWithMsGraph2(contacts: boolean, calendar: boolean): Promise<void> {
    return this.increment(LoginVia.MSGRAPH2, contacts, calendar);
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

  /** The link of an older e-mail that the user wants to open. The provider's page leads back to it. */
  private wantedLink(): Readonly<Record<string, string>> {
    const link = emailLinkOf(this.wanted.place ?? '');
    if (!link) return {};
    const { linkTarget, linkId, validate } = link;
    const accountId = linkOwner(link);
    return {
      linkTarget: linkTarget.toUpperCase(),
      ...(linkId && { linkId }),
      ...(accountId && { accountId }),
      ...(validate && { validate }),
    };
  }

  /** The address contains the session's token, so it must never be logged. */
  private async increment(loginVia: LoginVia, contact: boolean, calendar: boolean): Promise<void> {
    const jwt = this.auth.getAuth();
    if (!(jwt instanceof AccountJwt)) throw new Error('only accounts can be connected');
    const { isNativeShell } = this.config;
    const address = this.addressOf(loginVia, undefined, {
      contact,
      calendar,
      incremental: true,
      locale: Locale.toJson(this.locale.locale),
      accountId: jwt.accountId,
      jwt: jwt.encoded,
      ...(isNativeShell && { returnToken: this.makeReturnToken() }),
    });
    if (isNativeShell) await this.browser.openInBrowserTab(address);
    else await this.links.open(address);
  }

  private addressOf(loginVia: LoginVia, orgId: string | undefined, parameters: Readonly<Record<string, string | boolean>>): string {
    const provider = this.providers.get(loginVia)?.key;
    if (!provider) throw new Error(`no oauth provider for ${loginVia}`);
    const { isNativeShell, target } = this.config;
    const query = new URLSearchParams({ ...(isNativeShell && { app: target }) });
    for (const [name, value] of Object.entries(parameters)) query.set(name, `${value}`);
    const path = ['/ext', provider, 'login', ...(orgId ? [encodeURIComponent(orgId)] : [])].join('/');
    return this.absoluteUrl.uriFor(`${path}?${query}`);
  }

  private makeReturnToken(): string {
    const token = crypto.getRandomValues(new Uint32Array(4)).join('-');
    this.storage.set(RETURN_TOKEN_KEY, token);
    return token;
  }
}
