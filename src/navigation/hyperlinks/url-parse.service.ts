import { Injectable } from '@angular/core';
import { isReadByBackend } from '@core/links/place-in-app';
import { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';
import { HYPERLINK_ACTION_STATE } from '../screens/home-lib-route.service';

/** A state of the router, with its parameters. */
export type ParsedUrl =
  | { readonly name: typeof HYPERLINK_ACTION_STATE; readonly params: { readonly hyperlink: string; readonly locale?: Locale } }
  /** The links of older e-mails: an account, an action and its argument. Login links also have a one-time password. */
  | { readonly name: 'link-noauth' | 'link-auth'; readonly params: Readonly<Record<string, string>> };

const emailLinks = {
  'link-noauth': /\/link\/(?<accountId>[^/?]*)\/(?<linkTarget>[^/?]*)\/(?<linkId>[^/?]*)/,
  'link-auth': /\/link-auth\/(?<accountId>[^/?]*)\/(?<otp>[^/?]*)\/(?<linkTarget>[^/?]*)\/(?<linkId>[^/?]*)/,
} as const;

@Injectable({ providedIn: 'root' })
export class UrlParseService {
  /** Returns the state for a path of the platform, such as "/link/DE_DE/<token>"; undefined if the path is not a link. */
  parse(path: string): ParsedUrl | undefined {
    if (!path.startsWith('/')) {
      log.error('the path of a link must start with /');
      return undefined;
    }
    for (const name of ['link-noauth', 'link-auth'] as const) {
      const params = emailLinks[name].exec(path)?.groups;
      if (params) return { name, params: { ...params, ...optionsOf(path) } };
    }
    const [, locale, hyperlink] = /\/(?:link|hyperlink)\/([^/?]*)\/([^/?]*)/.exec(path) ?? [];
    if (hyperlink !== undefined) return { name: HYPERLINK_ACTION_STATE, params: { hyperlink, locale: Locale.getValueOrUndefined(locale) } };
    return isReadByBackend(path) ? { name: HYPERLINK_ACTION_STATE, params: { hyperlink: path } } : undefined;
  }
}

/** The query parameters, which override the values in the path. */
function optionsOf(path: string): Readonly<Record<string, string>> {
  const [, query = ''] = path.split('?');
  const options = new URLSearchParams(query.replaceAll('+', '%2B')); // an e-mail address can contain a plus
  return Object.fromEntries(
    [...options].filter(([key, value]) => value && ['locale', 'email', 'accountId', 'conferenceCode'].includes(key)),
  );
}
