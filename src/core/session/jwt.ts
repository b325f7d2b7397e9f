import { jwtDecode } from 'jwt-decode';
import { OrgVendorId } from '../ids/org-ids';
import { AuthScope, RegistrationOption, type TokenClaims } from './claims.api';

/** What every kind of session token offers. */
abstract class SessionJwt {
  /** Keeps the kinds apart, also for the compiler. */
  abstract readonly kind: string;
  readonly scope: readonly AuthScope[];

  constructor(
    readonly encoded: string,
    readonly decoded: TokenClaims,
  ) {
    this.scope = decoded.scope.flatMap((name) => AuthScope.getValueOrUndefined(name) ?? []);
  }

  get isAdmin(): boolean {
    return this.decoded.admin === true;
  }

  /** The id of the backend session of a visitor without an account; it also identifies the visitor. */
  get sessionId(): string | undefined {
    return this.decoded.sessionId;
  }

  /** Whom the session belongs to. Undefined for a PREAUTH token, which is not a login. */
  get user(): string | undefined {
    return this.hasScope(AuthScope.PREAUTH) ? undefined : (this.decoded.accountId ?? this.sessionId);
  }

  hasScope(scope: AuthScope): boolean {
    return this.scope.includes(scope);
  }

  protected need(claim: 'accountId' | 'profileId' | 'eventId' | 'orgId'): string {
    const value = this.decoded[claim];
    if (!value) throw new Error(`invalid jwt: no ${claim}`);
    return value;
  }
}

/** An anonymous visitor of an organisation. */
export class OrgAnonJwt extends SessionJwt {
  readonly kind = 'OrgAnonJwt';
  readonly orgId = this.need('orgId');
  readonly configId = this.decoded.configId || undefined;
  readonly vendorId = this.decoded.vendorId || undefined;
  readonly orgVendorId = this.vendorId ? OrgVendorId.make(this.orgId, this.vendorId) : undefined;
  readonly tickets = this.decoded.tickets ?? [];
  readonly registrationOption = RegistrationOption.fromJson(this.decoded.registrationOption);
}

/** A visitor with an edit link of an organisation. */
export class OrgEditJwt extends SessionJwt {
  readonly kind = 'OrgEditJwt';
  readonly accountId = this.need('accountId');
  readonly profileId = this.need('profileId');
  readonly orgId = this.need('orgId');
}

/** An account that sees only one event. */
export class EventJwt extends SessionJwt {
  readonly kind = 'EventJwt';
  readonly eventId = this.need('eventId');
  readonly accountId = this.need('accountId');
  readonly profileId = this.need('profileId');
}

export class AccountJwt extends SessionJwt {
  readonly kind = 'AccountJwt';
  readonly accountId = this.need('accountId');
  readonly profileId = this.need('profileId');
}

export type Jwt = OrgAnonJwt | OrgEditJwt | EventJwt | AccountJwt;

/** Throws when the text is no token of a known kind. */
export function makeJwt(encoded: string): Jwt {
  const claims = jwtDecode<TokenClaims>(encoded);
  if (![undefined, 'anon', 'vendor', 'edit'].includes(claims.org?.kind))
    throw new Error('invalid jwt: unknown kind of organisation access');
  if (claims.sub === 'anon') return new OrgAnonJwt(encoded, claims);
  if (claims.sub === 'edit') return new OrgEditJwt(encoded, claims);
  return claims.eventId ? new EventJwt(encoded, claims) : new AccountJwt(encoded, claims);
}
