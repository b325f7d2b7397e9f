import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { findHyperlinkToken } from '@core/hyperlinks/find-hyperlink-token';
import { hyperlinkApi } from '@core/hyperlinks/hyperlink-calls.api';
import { HyperlinkError, invalidLink, linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { decodeHyperlink, Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { isReadByBackend } from '@core/links/place-in-app';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { firstValueFrom } from 'rxjs';

/** Finds the link behind a token or an address of the app, as they stand in QR codes and e-mails. */
@Injectable({ providedIn: 'root' })
export class MivoraInternalUrlToHyperlinkService {
  private readonly api = inject(HttpApiCallService);
  private readonly config = inject(ConfigService);
  private readonly server = this.config.backendServer || this.config.frontendServer || location.origin;

  isMivoraUrl(url: string): boolean {
    return !!findHyperlinkToken(url, this.server) || !!this.pathOf(url);
  }

  /** Also takes the path of an address alone. Rejects with a `HyperlinkError` when there is no link. */
  async hyperlink(url: string): Promise<Hyperlink> {
    const found = findHyperlinkToken(url, this.server);
    if (found && !found.short) return decode(found.token);
    const path = this.pathOf(url);
    if (!path && !found) throw new HyperlinkError(invalidLink);
    const reply = path
      ? await firstValueFrom(this.api.post({ ...hyperlinkApi.ofAddress, url: path }, {}))
      : await firstValueFrom(this.api.post(hyperlinkApi.unshorten, { shortToken: found!.token }));
    if (reply.success) return decode(reply.hyperlink);
    throw new HyperlinkError(reply.reason ? invalidLink : linkErrorText(reply));
  }

  private pathOf(url: string): `/${string}` | undefined {
    const address = url.startsWith('/') ? this.server + url : url;
    if (!URL.canParse(address)) return undefined;
    const { origin, pathname } = new URL(address);
    return origin === this.server && isReadByBackend(pathname) ? (pathname as `/${string}`) : undefined;
  }
}

function decode(token: string): Hyperlink {
  try {
    return decodeHyperlink(token);
  } catch {
    throw new HyperlinkError(invalidLink);
  }
}
