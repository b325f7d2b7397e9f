/** What a link of the backend does when it is opened. Its token carries it, and proves that the backend made it. */
export type HyperlinkAction =
  /** Sign-in: logs in once, sets a new password, or proves an e-mail address. */
  | { readonly actionType: 'LOGIN' | 'PASSWORD_RESET' | 'EMAIL_VALIDATION'; readonly email: string }
  /** Adds an e-mail address to an account, which the link proves. */
  | { readonly actionType: 'EMAIL_ALIAS'; readonly accountId: string; readonly email: string; readonly isPrimary: boolean }
  /** Shows the tickets of an e-mail address, which the link proves. */
  | { readonly actionType: 'TICKET_SEARCH'; readonly email: string }
  /** Lets somebody into an event, who may still have to register. */
  | { readonly actionType: 'ORG_INVITE'; readonly orgId: string; readonly ownerEmail?: string; readonly interactive: boolean }
  /** Lets visitors without an account look around in an event. */
  | { readonly actionType: 'ORG_ANON'; readonly orgId: string; readonly configId: string }
  /** Leads to a place in an event. */
  | { readonly actionType: 'ORG'; readonly orgId: string; readonly actionTarget: 'START' | 'ONBOARD' };

export interface Hyperlink {
  /** What is sent back to the backend, and stands in addresses. */
  readonly token: string;
  readonly action: HyperlinkAction;
  /** The e-mail address that the link was sent to. */
  readonly to?: string;
}

/** The action, what else the backend has to know, and its signature: `<base64url>.<base64url>.<43 characters>`. */
export function encodeHyperlink(action: HyperlinkAction, signature: string, options: object = {}): string {
  return `${[action, options].map((it) => toBase64Url(JSON.stringify(it))).join('.')}.${signature}`;
}

/** Throws when the text is no token. Whether the signature is right, only the backend knows. */
export function decodeHyperlink(token: string): Hyperlink {
  const [, action, options] = /^([\w-]+)\.([\w-]*)\.[\w-]{43}$/.exec(token) ?? [];
  if (!action) throw new Error('not a hyperlink token');
  const { to } = options ? (JSON.parse(fromBase64Url(options)) as Pick<Hyperlink, 'to'>) : {};
  return { token, action: JSON.parse(fromBase64Url(action)) as HyperlinkAction, to };
}

/** Base64 of a text in UTF-8, of characters that can stand in addresses. */
export function toBase64Url(text: string): string {
  const bytes = String.fromCharCode(...new TextEncoder().encode(text));
  return btoa(bytes).replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
}

export function fromBase64Url(text: string): string {
  const bytes = atob(text.replaceAll('-', '+').replaceAll('_', '/'));
  return new TextDecoder().decode(Uint8Array.from(bytes, (byte) => byte.charCodeAt(0)));
}
