import type { TokenClaims } from './claims.api';

/** An encoded session token with these claims, for tests. */
export function encodeJwt(claims: Partial<TokenClaims>): string {
  return ['header', btoa(JSON.stringify({ scope: [], ...claims })), 'signature'].join('.');
}
