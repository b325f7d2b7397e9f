/**
 * The whole address of a link, or nothing: links lead only to web pages, e-mail addresses and phone numbers.
 * A host without a scheme gets "https://", a path like "/go/…" the frontend server, or else the server of this page.
 */
export function linkAddress(link: string, frontendServer = ''): string | undefined {
  const address = complete(link.trim(), frontendServer || location.origin);
  return hasScheme(address, ['http:', 'https:', 'mailto:', 'tel:']) ? address : undefined;
}

/** The whole address of a page to show in a frame, or nothing: only web pages. */
export function frameAddress(link: string): string | undefined {
  const address = linkAddress(link);
  return address && hasScheme(address, ['http:', 'https:']) ? address : undefined;
}

function complete(link: string, frontendServer: string): string {
  if (/^\/(?!\/)/.test(link)) return frontendServer + link;
  return /^(mailto:|tel:|[a-z][a-z\d+.-]*:\/\/)/i.test(link) ? link : `https://${link}`;
}

function hasScheme(address: string, schemes: readonly string[]): boolean {
  return URL.canParse(address) && schemes.includes(new URL(address).protocol);
}
