import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { findHyperlinkToken, type FoundToken } from '@core/hyperlinks/find-hyperlink-token';
import { hyperlinkApi } from '@core/hyperlinks/hyperlink-calls.api';
import { linkError } from '@core/hyperlinks/hyperlink-error';
import { decodeHyperlink, type Hyperlink } from '@core/hyperlinks/hyperlink.api';
import { isReadByBackend, placeInApp } from '@core/links/place-in-app';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { invalidLink, UserError } from '@core/requests/refusal';
import { firstValueFrom } from 'rxjs';

/** Finds out what a token of the backend stands for, or a URL with one, as in QR codes and e-mails. `HyperlinkService` then opens that link. */
@Injectable({ providedIn: 'root' })
export class MivoraInternalUrlToHyperlinkService {
  private readonly api = inject(HttpApiCallService);
  private readonly config = inject(ConfigService);
  private readonly server = this.config.backendServer || this.config.frontendServer || location.origin;

  isMivoraUrl(url: string): boolean {
    const { found, path } = this.read(url);
    return !!found || !!path;
  }

  /** The token in the text, which may be the short form. */
  token(text: string): string | undefined {
    return this.read(text).found?.token;
  }

  /** Also accepts just the path of a URL. Rejects with a `UserError` when there is no link. */
  async hyperlink(url: string): Promise<Hyperlink> {
    const { found, path } = this.read(url);
    if (found && !found.short) return decode(found.token);
    if (!path && !found) throw new UserError(invalidLink);
    const reply = path
      ? await firstValueFrom(this.api.post({ ...hyperlinkApi.ofAddress, url: path }, {}))
      : await firstValueFrom(this.api.post(hyperlinkApi.unshorten, { shortToken: found!.token }));
    if (reply.success) return decode(reply.hyperlink);
    throw reply.reason ? new UserError(invalidLink) : linkError(reply);
  }

  /** The link that opens after this one, which can have been used up. Undefined if there is none. */
  async next({ token }: Hyperlink): Promise<Hyperlink | undefined> {
    const reply = await firstValueFrom(this.api.post(hyperlinkApi.unchain, { hyperlink: token }));
    try {
      return reply.success ? decodeHyperlink(reply.hyperlink) : undefined;
    } catch {
      return undefined;
    }
  }

  /** Returns the token in the URL, and the path if only the backend can resolve it. */
  private read(url: string): { readonly found?: FoundToken; readonly path?: `/${string}` } {
    const place = url.startsWith('/') ? url : placeInApp(url, this.config);
    if (!place) return { found: findHyperlinkToken(url, this.server) };
    const address = this.server + place;
    const { pathname } = new URL(address); // resolves "/../", which could otherwise reach any backend call
    return { found: findHyperlinkToken(address, this.server), path: isReadByBackend(pathname) ? (pathname as `/${string}`) : undefined };
  }
}

function decode(token: string): Hyperlink {
  try {
    return decodeHyperlink(token);
  } catch {
    throw new UserError(invalidLink);
  }
}
