import { createHmac } from 'node:crypto';
import { encodeHyperlink, type HyperlinkAction } from '../../src/core/hyperlinks/hyperlink.api';
import type { TokenClaims } from '../../src/core/session/claims.api';
import { clock } from './clock';

/** Signs and reads session tokens (JSON Web Tokens) and links. The key comes from the password setting, so they outlive a restart. */
export class Tokens {
  /** A session token is signed together with a key of its account or session, so a new key ends what has it. */
  constructor(
    private readonly password: string,
    readonly sessionKeyOf: (claims: TokenClaims) => string | undefined = () => undefined,
  ) {}

  sign(claims: TokenClaims): string {
    const content = webToken(claims);
    return `${content}.${this.sessionSignature(content, claims)}`;
  }

  /** Undefined for a token that was not signed here, or has expired. */
  read(token: string): TokenClaims | undefined {
    const [header, encoded = '', signature] = token.split('.');
    const claims = claimsIn(token);
    const isSigned = !!claims && signature === this.sessionSignature(`${header}.${encoded}`, claims);
    return isSigned && !hasExpired(claims) ? claims : undefined;
  }

  signLink(action: HyperlinkAction, options: object): string {
    const content = encodeHyperlink(action, '', options);
    return content + this.signature('link', content);
  }

  isLink(token: string): boolean {
    const signatureAt = token.lastIndexOf('.') + 1;
    return token.slice(signatureAt) === this.signature('link', token.slice(0, signatureAt));
  }

  /** A secret part of the addresses of an account's calendar, which programs read without a token. */
  calendarPass(accountId: string): string {
    return this.signature('calendar', accountId);
  }

  fileSignature(fileId: string, expires: number): string {
    return this.signature('file', `${fileId} ${expires}`);
  }

  /** A JSON Web Token for another service. It is no session token: the service must not be able to act as the user. */
  signForService(claims: object): string {
    const content = webToken(claims);
    return `${content}.${this.signature('service', content)}`;
  }

  /** The claims of a token from `signForService`; undefined for any other. */
  readForService<T extends object>(token: string): T | undefined {
    const signatureAt = token.lastIndexOf('.') + 1;
    const isOurs = token.slice(signatureAt) === this.signature('service', token.slice(0, signatureAt - 1));
    return isOurs ? (claimsIn(token) as T | undefined) : undefined;
  }

  private sessionSignature(content: string, claims: TokenClaims): string {
    return this.signature('session token', `${content} ${this.sessionKeyOf(claims) ?? ''}`);
  }

  /** The purpose is signed too, so that a link cannot be used as a session token, or the reverse. */
  private signature(purpose: 'session token' | 'link' | 'calendar' | 'file' | 'service', content: string): string {
    return createHmac('sha256', `${purpose} ${this.password}`).update(content).digest('base64url');
  }
}

export function hasExpired({ exp = Infinity }: Pick<TokenClaims, 'exp'>): boolean {
  return exp * 1000 < clock.now();
}

/** A token without its signature. */
function webToken(claims: object): string {
  return [{ alg: 'HS256', typ: 'JWT' }, claims].map((it) => Buffer.from(JSON.stringify(it)).toString('base64url')).join('.');
}

/** Decodes the claims without verifying the signature. */
export function claimsIn(token: string): TokenClaims | undefined {
  try {
    return JSON.parse(Buffer.from(token.split('.')[1]!, 'base64url').toString()) as TokenClaims;
  } catch {
    return undefined;
  }
}
