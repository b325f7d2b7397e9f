export interface FoundToken {
  /** The token is only its `shortForm`. */
  readonly short: boolean;
  readonly token: string;
}

const token = String.raw`((?:[\w-]*\.[\w-]*\.)?)([\w-]{43})`;
const developmentServer = String.raw`http://localhost(?::\d+)?`;

/** The signature, with which a token ends. The backend knows the whole token by it. */
export function shortForm(token: string): string {
  return token.slice(-43);
}

/** Finds the token in a text that is either a bare token or a URL of the given server. */
export function findHyperlinkToken(text: string, server: string): FoundToken | undefined {
  const own = `(?:${server.replace(/[^\w]/g, String.raw`\$&`)}|${developmentServer})`;
  // A URL of another server may contain one of our URLs in its query.
  const isForeign = /^[a-z][a-z\d+.-]*:\/\//i.test(text) && !new RegExp(`^${own}(?:/|$)`).test(text);
  const [, prefix = '', signature] =
    (new RegExp(`^${token}$`).exec(text) ?? (!isForeign && new RegExp(`${own}(?=/).*/${token}`, 's').exec(text))) || [];
  return signature ? { short: !prefix, token: prefix + signature } : undefined;
}
