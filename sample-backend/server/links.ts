import { randomUUID } from 'node:crypto';
import type { Hyperlink, HyperlinkAction } from '../../src/core/hyperlinks/hyperlink.api';
import { decodeHyperlink, fromBase64Url } from '../../src/core/hyperlinks/hyperlink.api';
import { HOUR } from '../../src/core/time/time-units';
import { refuse } from './protocol';
import type { Tokens } from './tokens';
import { clock } from './clock';

/** What a link carries besides its action. */
export interface LinkOptions {
  /** A link with an id of its own is the same whenever it is made. */
  readonly id?: string;
  /** The e-mail address that the link is sent to. Opening the link proves ownership of it. */
  readonly to?: string;
  /** In milliseconds since 1970. */
  readonly expires?: number;
  /** The token of the link that the user came with, to be opened next. */
  readonly next?: string | null;
  /** The outside provider that has logged the user in. */
  readonly loginVia?: string;
  /** The exhibitors that the link's owner may edit. */
  readonly editScope?: readonly string[];
  /** The ticket that the link joins its event with. */
  readonly ticket?: string;
  /** The invitation whose personal code has led to the link. It lets in only the invited person, whose address it does not tell. */
  readonly invite?: string;
  /** The language of the account that the link creates, if none exists yet. */
  readonly newAccount?: string;
}

type ActionType = HyperlinkAction['actionType'];
interface ReadLink<T extends ActionType = ActionType> extends Hyperlink {
  readonly action: HyperlinkAction & { readonly actionType: T };
  readonly options: LinkOptions;
}

/** Creates the backend's links, and verifies those that clients send back. */
export class Links {
  private readonly used = new Set<string>();
  private readonly tokenByShort = new Map<string, string>();
  private readonly passwords = new Map<string, { readonly accountId: string; readonly expires: number; isUsed?: true }>();

  constructor(private readonly tokens: Tokens) {}

  /** The token of a new link, for `/#/action/<token>`. */
  make(action: HyperlinkAction, options: LinkOptions = {}): string {
    const token = this.tokens.signLink(action, { id: randomUUID(), ...options });
    this.tokenByShort.set(token.slice(-43), token);
    return token;
  }

  /** Refuses a link that was not signed here, has expired, was used up, or has another action type. */
  read<T extends ActionType = ActionType>(token: string, ...types: readonly T[]): ReadLink<T> {
    const options = this.optionsOf(token);
    const link = decodeHyperlink(token);
    if (types.length && !types.includes(link.action.actionType as T)) throw refuse('HYPERLINK_INVALID');
    if (this.used.has(token) || (options.expires ?? Infinity) < clock.now()) throw refuse('HYPERLINK_EXPIRED');
    return { ...link, options } as ReadLink<T>;
  }

  /** Reads a link that works only once. */
  useUp<T extends ActionType>(token: string, ...types: readonly T[]): ReadLink<T> {
    const link = this.read(token, ...types);
    this.used.add(token);
    return link;
  }

  /** Invitations that were sent to these addresses before no longer let anybody into the event. Links of tickets stay. */
  withdraw(orgId: string, addresses: readonly string[]): void {
    for (const token of this.tokenByShort.values()) {
      const { action } = decodeHyperlink(token);
      const isInvitation = action.actionType === 'ORG_INVITE' && action.orgId === orgId && addresses.includes(action.ownerEmail ?? '');
      if (isInvitation && !this.optionsOf(token).ticket) this.used.add(token);
    }
  }

  /** Links and one-time passwords that were made before no longer log anybody into the account with these addresses. */
  withdrawLogins(accountId: string, addresses: readonly string[]): void {
    for (const token of this.tokenByShort.values()) {
      const { action } = decodeHyperlink(token);
      const isLogin = action.actionType === 'LOGIN' || action.actionType === 'PASSWORD_RESET' || action.actionType === 'EMAIL_VALIDATION';
      if (isLogin && addresses.includes(action.email)) this.used.add(token);
    }
    for (const password of this.passwords.values()) if (password.accountId === accountId) password.isUsed = true;
  }

  /** The link to be opened after this one, also if this one was used up. */
  next(token: string): string | undefined {
    return this.optionsOf(token).next ?? undefined;
  }

  /** Finds the full token by its last 43 characters. */
  unshorten(shortToken: string): string | undefined {
    return this.tokenByShort.get(shortToken);
  }

  private optionsOf(token: string): LinkOptions {
    if (typeof token !== 'string' || !this.tokens.isLink(token)) throw refuse('HYPERLINK_INVALID');
    return JSON.parse(fromBase64Url(token.split('.')[1] ?? '')) as LinkOptions;
  }

  /** A one-time password, as it stands in "/link-auth/<account>/<password>/<target>/<id>". */
  makePassword(accountId: string): string {
    const otp = randomUUID();
    this.passwords.set(otp, { accountId, expires: clock.now() + HOUR });
    return otp;
  }

  /** Refuses a one-time password that is not the account's, has expired, or was used up. */
  readPassword({ accountId, otp }: { readonly accountId: string; readonly otp: string }): { isUsed?: true } {
    const password = this.passwords.get(otp);
    if (password?.accountId !== accountId) throw refuse('HYPERLINK_INVALID');
    if (password.isUsed || password.expires < clock.now()) throw refuse('HYPERLINK_EXPIRED');
    return password;
  }
}
