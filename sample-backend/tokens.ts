import { createHmac } from 'node:crypto';
import type { TokenClaims } from '../src/core/session/claims.api';

/** Signs and reads session tokens (JSON Web Tokens). The key comes from the password setting, so a token outlives a restart. */
export class Tokens {
  constructor(private readonly password: string) {}

  sign(claims: TokenClaims): string {
    const content = [{ alg: 'HS256', typ: 'JWT' }, claims].map((it) => Buffer.from(JSON.stringify(it)).toString('base64url')).join('.');
    return `${content}.${this.signature(content)}`;
  }

  /** Nothing for a token that was not signed here. */
  read(token: string): TokenClaims | undefined {
    const [header, claims = '', signature] = token.split('.');
    if (signature !== this.signature(`${header}.${claims}`)) return undefined;
    return JSON.parse(Buffer.from(claims, 'base64url').toString()) as TokenClaims;
  }

  private signature(content: string): string {
    return createHmac('sha256', `session token ${this.password}`).update(content).digest('base64url');
  }
}
