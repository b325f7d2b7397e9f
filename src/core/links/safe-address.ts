/**
 * The absolute URL of a link; undefined unless it is a web page, an e-mail address, a phone number or a place for the map app. A
 * host without a scheme gets "https://"; a path like "/go/…" is resolved against the frontend server, or else this page's server.
 */
export function linkAddress(link: string, frontendServer = ''): string | undefined {
  const address = complete(link.trim(), frontendServer || location.origin);
  return hasScheme(address, ['http:', 'https:', 'mailto:', 'tel:', 'maps:']) ? address : undefined;
}

/** The absolute URL of a page to show in a frame; undefined unless it is a web page. */
export function frameAddress(link: string): string | undefined {
  const address = linkAddress(link);
  return address && hasScheme(address, ['http:', 'https:']) ? address : undefined;
}

/** Like `URL.parse`, which Safari 16 and Firefox 115 lack. */
export function parseUrl(address: string, base?: string): URL | undefined {
  try {
    return new URL(address, base);
  } catch {
    return undefined;
  }
}

function complete(link: string, frontendServer: string): string {
  if (/^\/(?!\/)/.test(link)) return frontendServer + link;
  return /^(mailto:|tel:|maps:|[a-z][a-z\d+.-]*:\/\/)/i.test(link) ? link : `https://${link}`;
}

function hasScheme(address: string, schemes: readonly string[]): boolean {
  return schemes.includes(parseUrl(address)?.protocol ?? '');
}
