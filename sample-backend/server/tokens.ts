import { createHmac } from 'node:crypto';
import { encodeHyperlink, HyperlinkAction } from '../../src/core/hyperlinks/hyperlink.api';
import type { TokenClaims } from '../../src/core/session/claims.api';

/** Signs and reads session tokens (JSON Web Tokens) and links. The key comes from the password setting, so they outlive a restart. */
export class Tokens {
  constructor(private readonly password: string) {}

  sign(claims: TokenClaims): string {
    const content = [{ alg: 'HS256', typ: 'JWT' }, claims].map((it) => Buffer.from(JSON.stringify(it)).toString('base64url')).join('.');
    return `${content}.${this.signature('session token', content)}`;
  }

  /** Nothing for a token that was not signed here. */
  read(token: string): TokenClaims | undefined {
    const [header, claims = '', signature] = token.split('.');
    if (signature !== this.signature('session token', `${header}.${claims}`)) return undefined;
    return JSON.parse(Buffer.from(claims, 'base64url').toString()) as TokenClaims;
  }

  signLink(action: HyperlinkAction, options: object): string {
    const content = encodeHyperlink(action, '', options);
    return content + this.signature('link', content);
  }

  isLink(token: string): boolean {
    const signatureAt = token.lastIndexOf('.') + 1;
    return token.slice(signatureAt) === this.signature('link', token.slice(0, signatureAt));
  }

  /** What is signed for one purpose is of no use for another. */
  private signature(purpose: 'session token' | 'link', content: string): string {
    return createHmac('sha256', `${purpose} ${this.password}`).update(content).digest('base64url');
  }
}
