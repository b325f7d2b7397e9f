import { type EnumValue, stringEnum } from '../values/string-enum';

/** What a session token allows, and what a screen requires. */
export const AuthScope = stringEnum('AuthScope', [
  'NONE',
  'PREAUTH',
  'ORG_ANON',
  'ORG_EDIT',
  'LOGIN',
  'LOGIN_PASSWORD',
  'LOGIN_OAUTH',
  'LOGIN_LINK',
  'LOGIN_OTP',
  'EVENT',
]);
export type AuthScope = EnumValue<typeof AuthScope>;

/** How an anonymous visitor of an organisation may register: with Mivora, through the organiser's own ticket shop, or not at all. */
export const RegistrationOption = stringEnum('RegistrationOption', ['MIVORA', 'EXTERNAL', 'NONE'], 'NONE');
export type RegistrationOption = EnumValue<typeof RegistrationOption>;

/** The payload of a session token, as the backend writes it. */
export interface TokenClaims {
  /** "anon" for an anonymous visitor of an organisation, "edit" for its edit link. */
  readonly sub?: string;
  /** Bare names of `AuthScope`. */
  readonly scope: readonly string[];
  readonly admin?: boolean;
  readonly sessionId?: string;
  /** Who has issued the token. */
  readonly iss?: string;
  /** When it was issued, and when it ends, in seconds since 1970. */
  readonly iat?: number;
  readonly exp?: number;
  readonly email?: string;
  readonly accountId?: string;
  readonly profileId?: string;
  readonly eventId?: string;
  readonly orgId?: string;
  readonly configId?: string;
  readonly vendorId?: string;
  readonly tickets?: readonly string[];
  readonly registrationOption?: string;
  readonly editScope?: readonly string[];
  readonly org?: OrgAccessClaim;
}

export type OrgAccessClaim =
  | { readonly kind: 'anon'; readonly orgId: string; readonly configId: string }
  | { readonly kind: 'vendor'; readonly orgId: string; readonly vendorId: string }
  | { readonly kind: 'edit'; readonly orgId: string; readonly editScope: readonly string[]; readonly exp?: number }
  | { readonly kind?: undefined };

/** Where the device keeps the session, as `{ "jwt": "…", "email": "…" }`. */
export const SESSION_STORAGE_KEY = 'Mivora-session';
