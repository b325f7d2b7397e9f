/**
 * What a backend link does when `HyperlinkService` opens it. The action is encoded in the link's token, which the backend signs. A new kind is a
 * line here, and a case in `OrgLinkService` or `OwnLinkService`, or in `SessionLinkService` if it changes the login. Older emails have links
 * without a signature: `OldLinkService`.
 */
export type HyperlinkAction =
  | SigninAction
  /** Verifies an e-mail address and adds it to an account. */
  | { readonly actionType: 'EMAIL_ALIAS'; readonly accountId: string; readonly email: string; readonly isPrimary: boolean }
  /** Verifies an e-mail address and shows its tickets, or those for one event. */
  | { readonly actionType: 'TICKET_SEARCH'; readonly email: string; readonly orgId?: string }
  /** Lets somebody into an event, who may still have to register. */
  | { readonly actionType: 'ORG_INVITE'; readonly orgId: string; readonly ownerEmail?: string; readonly interactive: boolean }
  /** Lets visitors without an account look around in an event. */
  | { readonly actionType: 'ORG_ANON'; readonly orgId: string; readonly configId: string }
  /** Lets somebody edit exhibitors of an event, without a login. The account is that of the addressee. */
  | { readonly actionType: 'ORG_EDIT'; readonly orgId: string; readonly accountId: string }
  | OrgAction
  | OwnAction;

/** Logs in once, sets a new password, or verifies an e-mail address. */
export interface SigninAction {
  readonly actionType: 'LOGIN' | 'PASSWORD_RESET' | 'EMAIL_VALIDATION';
  readonly email: string;
}

export function isSignin(action: HyperlinkAction): action is SigninAction {
  return ['LOGIN', 'EMAIL_VALIDATION', 'PASSWORD_RESET'].includes(action.actionType);
}

/** The targets that a link can have, by action type. */
export const linkTargets = {
  ORG: ['START', 'ONBOARD', 'LECTURES', 'PARTICIPANTS', 'PHONE_UNCONFERENCE', 'SPONSORS', 'VENDORS', 'MAP', 'POSTS', 'ADMIN'],
  ORG_ADMIN: [
    'ORG_NAME',
    'NETWORK_PHOTO',
    'NETWORK_TEASER_IMAGE',
    'NETWORK_BACKGROUND_IMAGE',
    'NETWORK_LOGO',
    'NETWORK_SPLASHSCREEN',
    'NETWORK_EMAIL_BANNER',
  ],
  ORG_PROFILE: ['PROFILE', 'CHAT', 'SPOT'],
  LECTURE: ['INFO', 'ENROLL', 'UNENROLL', 'RATE_SPEAKERS'],
  VENDOR: ['INFO', 'EDIT'],
  PAGE: ['VIEW'],
  PRODUCT: ['VIEW'],
  POST: ['VIEW'],
  EVENT: [
    'CHAT',
    'RSVP_YES',
    'RSVP_MAYBE',
    'RSVP_NO',
    'CANCEL',
    'ICAL_ACTION',
    'INVITATION',
    'LEAVE',
    'REJECT',
    'RSVP',
    'STATUS',
    'VIDEO_CALL',
    'EDIT_BOOTH',
  ],
  CHAT: ['VIEW', 'PROFILE'],
  AGENCY: ['ORGANIZATIONS'],
  SETTINGS: ['SETTINGS_EMAIL', 'SETTINGS_PROFILE', 'SETTINGS_SUBSCRIPTION', 'SETTINGS_NOTIFICATION'],
} as const;

type Targeted<T extends keyof typeof linkTargets> = { readonly actionType: T; readonly actionTarget: (typeof linkTargets)[T][number] };

/** Something in an event. */
export type OrgAction = { readonly orgId: string } &
  /** The event, or one of its tabs. */
  (
    | Targeted<'ORG'>
    /** A setting in the organiser console. */
    | Targeted<'ORG_ADMIN'>
    /** A participant. SPOT: a time to meet them. */
    | (Targeted<'ORG_PROFILE'> & { readonly profileId: string })
    | { readonly actionType: 'VIDEO_ROOM'; readonly profileId: string; readonly videoRoomId: string }
    /** A session. */
    | (Targeted<'LECTURE'> & { readonly eventId: string })
    /** An exhibitor or sponsor. */
    | (Targeted<'VENDOR'> & { readonly vendorId: string })
    /** One page or product, or the list of them. */
    | (Targeted<'PAGE'> & { readonly pageMenuId: string; readonly pageId?: string })
    | (Targeted<'PRODUCT'> & { readonly catalogId: string; readonly productId?: string })
    | (Targeted<'POST'> & { readonly postId: string })
  );

/** Something of the user's own. */
export type OwnAction =
  /** A meeting. EDIT_BOOTH is for the exhibitor whom it is with. */
  | (Targeted<'EVENT'> & { readonly eventId: string })
  | (Targeted<'CHAT'> & { readonly chatId: string })
  /** Adds the person who shared this link to the address book. */
  | { readonly actionType: 'CONTACT_REQUEST'; readonly profileId: string; readonly orgId?: string }
  /** Blocks an account. */
  | { readonly actionType: 'BLOCK'; readonly blockId: string }
  /** The events of an agency. */
  | (Targeted<'AGENCY'> & { readonly agencyId: string })
  | Targeted<'SETTINGS'>
  /** Another site asks for access to the account. */
  | (OAuth2Request & { readonly actionType: 'OAUTH2_REQUEST' });

export interface OAuth2Request {
  readonly state: string;
  readonly responseType: string;
  readonly clientId: string;
  readonly redirectUrl: string;
  readonly scope: string;
}

export type ActionOf<T extends HyperlinkAction['actionType']> = Extract<HyperlinkAction, { readonly actionType: T }>;

/** The event that the action leads into, if any. */
export function orgRequired(action: HyperlinkAction): string | undefined {
  return 'orgId' in action ? action.orgId : undefined;
}

/** The event, if the action only leads into it, and not to a place of its own there. */
export function entranceTo(action: HyperlinkAction): string | undefined {
  switch (action.actionType) {
    case 'ORG_ANON':
    case 'ORG_INVITE':
      return action.orgId;
    case 'ORG':
      return ['START', 'ONBOARD'].includes(action.actionTarget) ? action.orgId : undefined;
    default:
      return undefined;
  }
}

export interface Hyperlink {
  /** The encoded link, as sent to the backend and used in URLs. */
  readonly token: string;
  readonly action: HyperlinkAction;
  /** The e-mail address that the link was sent to. */
  readonly to?: string;
  /** In milliseconds since 1970. */
  readonly expires?: number;
}

/** Encodes the action, further data for the backend, and the signature: `<base64url>.<base64url>.<43 characters>`. */
export function encodeHyperlink(action: HyperlinkAction, signature: string, options: object = {}): string {
  return `${[action, options].map((it) => toBase64Url(JSON.stringify(it))).join('.')}.${signature}`;
}

/** Throws when the text is not a token. Only the backend can verify the signature. */
export function decodeHyperlink(token: string): Hyperlink {
  const [, action, options] = /^([\w-]+)\.([\w-]*)\.[\w-]{43}$/.exec(token) ?? [];
  if (!action) throw new Error('not a hyperlink token');
  const { to, expires } = options ? (JSON.parse(fromBase64Url(options)) as Pick<Hyperlink, 'to' | 'expires'>) : {};
  return { token, action: JSON.parse(fromBase64Url(action)) as HyperlinkAction, to, expires };
}

/** URL-safe Base64 of the text's UTF-8 bytes. */
export function toBase64Url(text: string): string {
  const bytes = String.fromCharCode(...new TextEncoder().encode(text));
  return btoa(bytes).replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
}

export function fromBase64Url(text: string): string {
  const bytes = atob(text.replaceAll('-', '+').replaceAll('_', '/'));
  return new TextDecoder().decode(Uint8Array.from(bytes, (byte) => byte.charCodeAt(0)));
}
