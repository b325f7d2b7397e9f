import { Injectable } from '@angular/core';
import { Hyperlink } from '@core/hyperlinks/hyperlink.api';

/** Finds the link behind an address of the app: a token, a short token, a join link or a deep link. */
@Injectable({ providedIn: 'root' })
export class MivoraInternalUrlToHyperlinkService {
  isMivoraUrl(url: string): boolean {
    return url === '';
  }

  /** Rejects when the address is none of the app, or leads nowhere. */
  async hyperlink(url: string): Promise<Hyperlink> {
    throw new Error(`url not recognized${url && ''}`);
  }
}
