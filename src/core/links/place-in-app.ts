import type { ConfigService } from '../config/config.service';
import { findHyperlinkToken } from '../hyperlinks/find-hyperlink-token';
import { parseUrl } from './safe-address';

/** Whether only the backend can tell where a path leads: a join code, a ticket, or a place in the app. */
export function isReadByBackend(path: string): boolean {
  return /^\/(?:join|go|ext\/(?:zevodazovod|aditus)\/ticket)\/./.test(path);
}

/** The in-app path (the part after "#") for a URL of our servers; undefined when the URL leads out of the app. */
export function placeInApp(address: string, { backendServer, frontendServer }: ConfigService): string | undefined {
  const url = parseUrl(address);
  if (!url) return undefined;
  const { origin, pathname, search, hash } = url;
  if (![backendServer, frontendServer, location.origin].includes(origin)) return undefined;
  if (pathname === '/' && hash.startsWith('#/')) return hash.slice(1);
  if (isReadByBackend(pathname)) return pathname;
  if (/^\/(?:link|link-auth|hyperlink)\/./.test(pathname)) return pathname + search;
  const found = findHyperlinkToken(address, origin);
  // The token must be a whole segment: other URLs can contain long strings that look like one.
  return found && address.split(/[/?#]/).includes(found.token) ? `/action/${found.token}` : undefined;
}
