import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { findHyperlinkToken } from '@core/hyperlinks/find-hyperlink-token';
import { hyperlinkApi } from '@core/hyperlinks/hyperlink-calls.api';
import { decodeHyperlink, Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { firstValueFrom } from 'rxjs';

/** Addresses that only the backend can read: join codes, tickets, and places in the app. */
const readByBackend = /^\/(?:join|go|ext\/(?:zevodazovod|aditus)\/ticket)\/./;

/** Finds the link behind an address of the app, as it stands in QR codes and e-mails. */
@Injectable({ providedIn: 'root' })
export class MivoraInternalUrlToHyperlinkService {
  private readonly api = inject(HttpApiCallService);
  private readonly config = inject(ConfigService);
  private readonly server = this.config.backendServer || this.config.frontendServer || location.origin;

  isMivoraUrl(url: string): boolean {
    return !!findHyperlinkToken(url, this.server) || !!this.pathOf(url);
  }

  /** Rejects when the address is none of the app, or leads nowhere. */
  async hyperlink(url: string): Promise<Hyperlink> {
    const path = this.pathOf(url);
    const token = (await this.wholeToken(url)) ?? (path && (await this.tokenOf(path)));
    if (!token) throw new Error('url not recognized');
    return decodeHyperlink(token);
  }

  private async wholeToken(url: string): Promise<string | undefined> {
    const found = findHyperlinkToken(url, this.server);
    if (!found?.short) return found?.token;
    const reply = await firstValueFrom(this.api.post(hyperlinkApi.unshorten, { shortToken: found.token }));
    return reply.success ? reply.hyperlink : undefined;
  }

  private async tokenOf(url: `/${string}`): Promise<string | undefined> {
    const reply = await firstValueFrom(this.api.post({ ...hyperlinkApi.ofAddress, url }, {}));
    return reply.success ? reply.hyperlink : undefined;
  }

  private pathOf(url: string): `/${string}` | undefined {
    if (!URL.canParse(url)) return undefined;
    const { origin, pathname } = new URL(url);
    return origin === this.server && readByBackend.test(pathname) ? (pathname as `/${string}`) : undefined;
  }
}
