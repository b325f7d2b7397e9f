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
  | SessionAction;

/** What a link does for a user who is signed in. Whoever is not signs in first. */
export type SessionAction =
  /** Leads to a place in an event. */
  | {
      readonly actionType: 'ORG';
      readonly orgId: string;
      readonly actionTarget:
        'START' | 'ONBOARD' | 'LECTURES' | 'PARTICIPANTS' | 'PHONE_UNCONFERENCE' | 'SPONSORS' | 'VENDORS' | 'MAP' | 'POSTS' | 'ADMIN';
    }
  /** Leads organisers to a setting: a name of `OrgAdminActionTarget`. */
  | { readonly actionType: 'ORG_ADMIN'; readonly orgId: string; readonly actionTarget: string }
  /** A session of the programme. */
  | {
      readonly actionType: 'LECTURE';
      readonly orgId: string;
      readonly eventId: string;
      readonly actionTarget: 'INFO' | 'ENROLL' | 'UNENROLL' | 'RATE_SPEAKERS';
    }
  /** Somebody in an event; SPOT: to find a time to meet. */
  | {
      readonly actionType: 'ORG_PROFILE';
      readonly orgId: string;
      readonly profileId: string;
      readonly actionTarget: 'PROFILE' | 'CHAT' | 'SPOT';
    }
  /** The video room of somebody in an event. */
  | { readonly actionType: 'VIDEO_ROOM'; readonly orgId: string; readonly profileId: string; readonly videoRoomId: string }
  /** An exhibitor or sponsor. */
  | { readonly actionType: 'VENDOR'; readonly orgId: string; readonly vendorId: string; readonly actionTarget: 'INFO' | 'EDIT' }
  /** Without `pageId`, `productId`: the list of them. */
  | { readonly actionType: 'PAGE'; readonly orgId: string; readonly pageMenuId: string; readonly pageId?: string }
  | { readonly actionType: 'PRODUCT'; readonly orgId: string; readonly catalogId: string; readonly productId?: string }
  | { readonly actionType: 'POST'; readonly orgId: string; readonly postId: string }
  /** A meeting. EDIT_BOOTH is for the exhibitor whom it is with. */
  | {
      readonly actionType: 'EVENT';
      readonly eventId: string;
      readonly actionTarget:
        | 'CHAT'
        | 'RSVP_YES'
        | 'RSVP_MAYBE'
        | 'RSVP_NO'
        | 'CANCEL'
        | 'ICAL_ACTION'
        | 'INVITATION'
        | 'LEAVE'
        | 'REJECT'
        | 'RSVP'
        | 'STATUS'
        | 'VIDEO_CALL'
        | 'EDIT_BOOTH';
    }
  | { readonly actionType: 'CHAT'; readonly chatId: string; readonly actionTarget: 'VIEW' | 'PROFILE' }
  /** Puts the person who has shown this link into the address book. */
  | { readonly actionType: 'CONTACT_REQUEST'; readonly profileId: string; readonly orgId?: string }
  /** Blocks an account. */
  | { readonly actionType: 'BLOCK'; readonly blockId: string }
  /** The events of an agency. */
  | { readonly actionType: 'AGENCY'; readonly agencyId: string }
  | {
      readonly actionType: 'SETTINGS';
      readonly actionTarget: 'SETTINGS_EMAIL' | 'SETTINGS_PROFILE' | 'SETTINGS_SUBSCRIPTION' | 'SETTINGS_NOTIFICATION';
    }
  /** Another site asks for access to the account. */
  | ({ readonly actionType: 'OAUTH2_REQUEST' } & OAuth2Request);

export interface OAuth2Request {
  readonly state: string;
  readonly responseType: string;
  readonly clientId: string;
  readonly redirectUrl: string;
  readonly scope: string;
}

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
