import { Injectable } from '@angular/core';
import { type EmailLink, emailLinkOf } from '@core/links/email-link';
import { isReadByBackend } from '@core/links/place-in-app';
import { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';
import { HYPERLINK_ACTION_STATE } from '../screens/home-lib-route.service';

/** What a path of the platform stands for. */
export type ParsedUrl =
  | { readonly name: typeof HYPERLINK_ACTION_STATE; readonly params: { readonly hyperlink: string; readonly locale?: Locale } }
  | { readonly name: 'link-noauth' | 'link-auth'; readonly params: EmailLink };

@Injectable({ providedIn: 'root' })
export class UrlParseService {
  /** Returns the state for a path of the platform, such as "/link/DE_DE/<token>"; undefined if the path is not a link. */
  parse(path: string): ParsedUrl | undefined {
    if (!path.startsWith('/')) {
      log.error('the path of a link must start with /');
      return undefined;
    }
    const params = emailLinkOf(path);
    if (params) return { name: params.otp === undefined ? 'link-noauth' : 'link-auth', params };
    const [, locale, hyperlink] = /\/(?:link|hyperlink)\/([^/?]*)\/([^/?]*)/.exec(path) ?? [];
    if (hyperlink !== undefined) return { name: HYPERLINK_ACTION_STATE, params: { hyperlink, locale: Locale.getValueOrUndefined(locale) } };
    return isReadByBackend(path) ? { name: HYPERLINK_ACTION_STATE, params: { hyperlink: path } } : undefined;
  }
}
