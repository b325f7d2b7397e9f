/** The last 43 characters of a token are its signature, and stand for the whole token where they are alone. */
export interface FoundToken {
  readonly short: boolean;
  readonly token: string;
}

const token = String.raw`((?:[\w-]*\.[\w-]*\.)?)([\w-]{43})`;
const developmentServer = String.raw`http://localhost(?::\d+)?`;

/** The token that a text is, or has in an address of the server. */
export function findHyperlinkToken(text: string, server: string): FoundToken | undefined {
  const own = `(?:${server.replace(/[^\w]/g, String.raw`\$&`)}|${developmentServer})`;
  // The address of another server may have one of ours in its query.
  const isForeign = /^[a-z][a-z\d+.-]*:\/\//i.test(text) && !new RegExp(`^${own}(?:/|$)`).test(text);
  const [, prefix = '', signature] =
    (new RegExp(`^${token}$`).exec(text) ?? (!isForeign && new RegExp(`${own}(?=/).*/${token}`, 's').exec(text))) || [];
  return signature ? { short: !prefix, token: prefix + signature } : undefined;
}
