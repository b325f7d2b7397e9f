import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import type { TokenClaims } from '../../../src/core/session/claims.api';
import { HOUR } from '../../../src/core/time/time-units';
import type { Backend } from '../../server/backend';
import { newId } from '../../records/entities';
import { clock } from '../../server/clock';
import type { Account } from '../../world';

export function normalizedEmail(email: string): string {
  return email.trim().toLowerCase();
}

export function isAddress(email: string): boolean {
  return /^[^\s@]+@[^\s@]+$/.test(email);
}

/** The primary e-mail address and the additional verified ones. */
export function emailsOf({ email, alias }: Account): readonly string[] {
  return [email, ...(alias ?? [])];
}

/** Where the account hears by e-mail of what concerns it, unless it wants no such e-mails. */
export function newsAddress(account?: Account): string | undefined {
  return account?.wantEmail === 'WantEmail.NONE' ? undefined : account?.email;
}

/** The account that has verified an e-mail address, as its primary or an additional one. */
export function ownerOfEmail({ world }: Backend, email: string): Account | undefined {
  return [...world.account.values()].find((it) => emailsOf(it).includes(normalizedEmail(email)));
}

/** Whether the account was made for an edit link: its owner does not know of it, and can still sign up. */
export function isUnclaimed(backend: Backend, account: Account): boolean {
  return !!account.isUnproved && !hasPassword(backend, account);
}

/** As `ownerOfEmail`, for those who know of their account. */
export function registeredOwner(backend: Backend, email: string): Account | undefined {
  const account = ownerOfEmail(backend, email);
  return account && !isUnclaimed(backend, account) ? account : undefined;
}

/** Also that of somebody who is known only from an address book. */
export function addressOf({ world }: Backend, accountId: string): string | undefined {
  return world.account.get(accountId)?.email ?? [...world.contact.values()].find((it) => it.accountId === accountId)?.email;
}

type NewAccount = Pick<Account, 'email' | 'locale' | 'isUnproved' | 'providers'>;

/**
 * An account without a password logs in by links, or through a provider. Somebody who was known before finds their events and the meetings to
 * which they were invited, as the account has the id under which their address stands among the participants, or in the address book of others.
 */
export function addAccount(backend: Backend, { email: entered, ...fields }: NewAccount, password?: string): Account {
  const email = normalizedEmail(entered);
  const { account: accounts, contact, person } = backend.world;
  const known = [...person.values(), ...contact.values()].find((it) => it.email === email && it.accountId && !accounts.has(it.accountId));
  const id = ownerOfEmail(backend, email)?.id ?? known?.accountId ?? newId();
  const account = { id, email, name: '', role: 'registered here', ...fields };
  backend.world.account.set(id, account);
  setPassword(backend, account, password);
  return account;
}

export function hasPassword({ world }: Backend, { id }: Account): boolean {
  const own = world.password.get(id);
  return !own || !!own.hash;
}

export function isPasswordOf({ world, password: ofSettings }: Backend, { id }: Account, password: string): boolean {
  const own = world.password.get(id);
  if (!own) return password === ofSettings;
  const [salt = '', hash = ''] = own.hash?.split('.') ?? [];
  return !!hash && timingSafeEqual(scryptSync(password, salt, 32), Buffer.from(hash, 'base64url'));
}

const maxWrongPasswords = 5;

/** Why nobody can log in with this password now; undefined if it is right. Slows down those who guess. */
export function passwordFailure(backend: Backend, email: string, password: string) {
  const account = ownerOfEmail(backend, email);
  if (!account) return 'NO_ACCOUNT';
  const attempts = backend.wrongPasswords.get(account.id)?.filter((time) => time > clock.now() - HOUR / 4) ?? [];
  if (attempts.length >= maxWrongPasswords) return 'RATE_LIMIT_EXCEEDED';
  if (!isPasswordOf(backend, account, password)) {
    backend.wrongPasswords.set(account.id, [...attempts, clock.now()]);
    return 'INVALID_PASSWORD';
  }
  backend.wrongPasswords.delete(account.id);
  return account.isUnproved ? 'NOT_VALIDATED' : undefined;
}

/** Ends all sessions of the account but this one, and the links that would begin another. */
export function changePassword(backend: Backend, account: Account, session: TokenClaims, password: string): void {
  const kept = { sessionId: session.sessionId, sessionKey: backend.tokens.sessionKeyOf(session) };
  replacePassword(backend, account, password);
  backend.world.password.set(account.id, { ...backend.world.password.get(account.id)!, sessionKey: newId(), kept });
  backend.channels.close(account.id);
}

/** Ends all sessions of the account, and the links that would begin another: somebody else may have its emails. */
export function replacePassword(backend: Backend, account: Account, password: string): void {
  setPassword(backend, account, password);
  backend.links.withdrawLogins(account.id, emailsOf(account));
}

/** Ends all sessions of the account. */
export function setPassword({ world }: Backend, { id }: Account, password?: string): void {
  const salt = randomBytes(16).toString('base64url');
  const hash = password && `${salt}.${scryptSync(password, salt, 32).toString('base64url')}`;
  world.password.set(id, { id, hash });
}
