import { Injectable } from '@angular/core';
import { emailLinkOf } from '@core/links/email-link';
import { isReadByBackend } from '@core/links/place-in-app';
import { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';

/** Tells links with a token of the backend from other addresses, without opening them. */
@Injectable({ providedIn: 'root' })
export class UrlParseService {
  /** Reads a path such as "/link/DE_DE/<token>", or one that only the backend can read. Undefined for others, also for those of older e-mails. */
  parse(path: string): { readonly hyperlink: string; readonly locale?: Locale } | undefined {
    if (!path.startsWith('/')) {
      log.error('the path of a link must start with /');
      return undefined;
    }
    if (emailLinkOf(path)) return undefined;
    const [, locale, hyperlink] = /\/(?:link|hyperlink)\/([^/?]*)\/([^/?]*)/.exec(path) ?? [];
    if (hyperlink !== undefined) return { hyperlink, locale: Locale.getValueOrUndefined(locale) };
    return isReadByBackend(path) ? { hyperlink: path } : undefined;
  }
}
