/*
 * Answers the sign-in requests: by password, by mailed link, as an anonymous visitor, and the
 * refresh of a running session. Logins end in logIn, which signs a token made by claimsOf and
 * remembers the login, while preAuth signs one with the scope PREAUTH. A mailed link carries its
 * action, its expiry and the link to go on with, so a later request can finish what an earlier one
 * began. Reading a link leaves it usable, and useUp consumes it. Accounts are replaced in the
 * world by changed copies, so callers go on with the copy that prove returns.
 */
import { authApi, type AuthInfo, type LoginData } from '../../../src/core/session/auth.api';
import type { TokenClaims } from '../../../src/core/session/claims.api';
import { HOUR } from '../../../src/core/time/time-units';
import {
  addAccount,
  hasPassword,
  isAddress,
  normalizedEmail,
  ownerOfEmail,
  passwordFailure,
  registeredOwner,
  replacePassword,
  setPassword,
} from '../accounts/accounts';
import type { Backend } from '../../server/backend';
import { rememberLogin } from '../accounts/login-history';
import { accountJson, editionOf } from '../accounts/own-account';
import { isOpenToAll, profileIdOf } from '../../records/event-access';
import { newId } from '../../records/entities';
import { on, refuse } from '../../server/protocol';
import type { Account } from '../../world';
import { clock } from '../../server/clock';
import { mailIn, systemMails } from '../emails/system-mails';

const minPasswordLength = 5;

interface Mail {
  readonly email: string;
  readonly hyperlink?: string | null;
}

type SigninAction = 'LOGIN' | 'EMAIL_VALIDATION' | 'PASSWORD_RESET';

/** `newAccount` is the language of one that the link makes. */
function sendSigninLink(backend: Backend, actionType: SigninAction, { email, hyperlink }: Mail, newAccount?: string): void {
  const to = normalizedEmail(email);
  // A link that confirms an address lasts three days, the other two kinds one hour.
  const lifetime = actionType === 'EMAIL_VALIDATION' ? 72 * HOUR : HOUR;
  const options = { expires: clock.now() + lifetime, next: hyperlink, newAccount };
  // The language of an existing account wins over the requested one, which serves for an address
  // that has no account yet.
  const locale = ownerOfEmail(backend, to)?.locale ?? newAccount;
  backend.sendLink({ to, ...mailIn(locale, systemMails[actionType]) }, { actionType, email: to }, options);
}

on(authApi.login, ['NONE'], ({ email, password, hyperlink }, { backend }) => {
  checkNext(backend, hyperlink);
  const failure = passwordFailure(backend, email, password);
  // The `!` relies on passwordFailure reporting an address that has no account.
  return failure ? refuse(failure) : logIn(backend, ownerOfEmail(backend, email)!, 'PASSWORD', hyperlink);
});

on(authApi.info, ['NONE'], ({ email, accountId }, { backend }): AuthInfo => {
  const account = registeredOwner(backend, email);
  if (!account) return { isRegistered: false, email };
  const { providers = [], locale } = account;
  const isPasswordEnabled = hasPassword(backend, account);
  // A password comes first, then the first provider, and an account with neither is sent a link.
  const loginVia = isPasswordEnabled ? 'PASSWORD' : (providers[0] ?? 'LINK');
  const isOwnEmail = account.id === accountId;
  return {
    isRegistered: true,
    email: normalizedEmail(email),
    loginVia,
    providerLoginVia: providers,
    locale,
    isPasswordEnabled,
    isOwnEmail,
  };
});

on(authApi.register, ['NONE'], ({ email, password, hyperlink, locale }, { backend }) => {
  checkNext(backend, hyperlink);
  if (!isAddress(normalizedEmail(email))) return refuse('INVALID_EMAIL');
  if (password.length < minPasswordLength) return refuse('INVALID_PASSWORD');
  if (registeredOwner(backend, email)) return refuse('EMAIL_EXISTS');

  // The address counts as proved if the link that the person came with was sent to it. A link
  // without a recipient, such as a general invitation, proves nothing.
  const isProved = !!hyperlink && backend.links.read(hyperlink).to === normalizedEmail(email);
  const account = addAccount(backend, { email, locale, isUnproved: !isProved }, password);
  if (isProved) return logIn(backend, account, 'PASSWORD', hyperlink);
  sendSigninLink(backend, 'EMAIL_VALIDATION', { email, hyperlink });
  // The order matters: this jwt replaces the full one from logIn, so until the address is proved
  // the client holds a PREAUTH token.
  return { ...logIn(backend, account, 'PASSWORD', hyperlink), jwt: preAuth(backend, account) };
});

on(authApi.registerHyperlink, ['NONE'], ({ hyperlink, locale }, { backend }) => {
  const { to } = backend.links.read(hyperlink);
  // The recipient is the sole evidence of who owns the address, so a link without one cannot make
  // an account.
  if (!to) return refuse('HYPERLINK_INVALID');
  if (registeredOwner(backend, to)) return refuse('EMAIL_EXISTS');
  return logIn(backend, addAccount(backend, { email: to, locale }), 'LINK', hyperlink);
});

on(authApi.sendLoginLink, ['NONE'], (request, { backend }) => {
  checkNext(backend, request.hyperlink);
  if (!ownerOfEmail(backend, request.email)) return refuse('NOT_FOUND');
  sendSigninLink(backend, 'LOGIN', request);
  return {};
});

on(authApi.sendRegistrationLink, ['NONE'], (request, { backend }) => {
  checkNext(backend, request.hyperlink);
  // The language goes into the link as newAccount, and useMagicLink makes the account when the
  // link is opened. Nothing is stored for the address before that.
  sendSigninLink(backend, 'LOGIN', request, request.locale);
  return {};
});

on(authApi.sendValidationEmail, ['NONE'], (request, { backend }) => {
  if (!ownerOfEmail(backend, request.email)) return refuse('NOT_FOUND');
  sendSigninLink(backend, 'EMAIL_VALIDATION', request);
  return {};
});

on(authApi.sendPasswordReset, ['NONE'], (request, { backend }) => {
  if (!ownerOfEmail(backend, request.email)) return refuse('NOT_FOUND');
  sendSigninLink(backend, 'PASSWORD_RESET', request);
  return {};
});

on(authApi.usePasswordReset, ['NONE'], ({ hyperlink, password }, { backend }) => {
  // The link is read here and used up further down, so a password that is too short does not cost
  // the person their link.
  const { action, options } = backend.links.read(hyperlink, 'PASSWORD_RESET');
  if (password.length < minPasswordLength) return refuse('INVALID_PASSWORD');
  const account = accountOf(backend, action);
  backend.links.useUp(hyperlink, 'PASSWORD_RESET');
  replacePassword(backend, prove(backend, account), password);
  // What belongs to the time before the reset goes: the account's channels and its count of wrong
  // passwords.
  backend.channels.close(account.id);
  backend.wrongPasswords.delete(account.id);
  const { email } = account;
  return { hyperlink: backend.links.make({ actionType: 'LOGIN', email }, { to: email, expires: clock.now() + HOUR, next: options.next }) };
});

on(authApi.useMagicLink, ['NONE'], ({ hyperlink }, { backend }) => {
  const { action, options } = backend.links.useUp(hyperlink, 'LOGIN');
  const { newAccount: locale, loginVia = 'LINK', next } = options;
  // A registration link logs in to the existing account if the address has got one in the
  // meantime.
  const isNew = locale && !ownerOfEmail(backend, action.email);
  const account = isNew ? addAccount(backend, { email: action.email, locale }) : accountOf(backend, action);
  // This has to look at the account before prove clears the flag. After a password reset the flag
  // is already cleared, so a password chosen that way stays.
  if (account.isUnproved) setPassword(backend, account); // the old password may have been set by a stranger
  return logIn(backend, prove(backend, account), loginVia, next);
});

on(authApi.validateEmail, ['NONE'], ({ hyperlink }, { backend }) => {
  const { action, options } = backend.links.useUp(hyperlink, 'EMAIL_VALIDATION');
  return logIn(backend, prove(backend, accountOf(backend, action)), 'LINK', options.next);
});

on(authApi.useOrgAnonLink, ['NONE'], ({ hyperlink, sessionId = newId(), jwt }, { backend, world }) => {
  const { action, options } = backend.links.read(hyperlink, 'ORG_ANON');
  const { orgId, configId } = action;
  const config = world.anonConfig.get(configId);
  // A configId that is not found gives undefined here, which differs from the orgId and is refused
  // as well.
  if (config?.orgId !== orgId || !world.event.get(orgId)?.isAnonymousAccessEnabled) return refuse('HYPERLINK_INVALID');

  const { tickets, registrationOption } = config;
  const visitor: TokenClaims = { sub: 'anon', scope: ['ORG_ANON'], sessionId, orgId, configId, tickets, registrationOption };
  const user = jwt ? backend.tokens.read(jwt) : undefined;
  // Somebody who is already logged in keeps their own claims, and everybody else becomes an
  // anonymous visitor, also with a PREAUTH token.
  const claims = user?.scope.includes('LOGIN') ? user : visitor;
  // The comparison by identity holds just for a logged-in user, since the visitor's claims are a
  // new object.
  const mayJoin = claims === user && isOpenToAll(world, orgId);
  const start = backend.links.make(
    mayJoin ? { actionType: 'ORG_INVITE', orgId, interactive: false } : { actionType: 'ORG', orgId, actionTarget: 'START' },
  );
  return { jwt: backend.tokens.sign(claims), email: claims.email ?? '', hyperlink: options.next ?? start };
});

on(authApi.pre, ['NONE'], ({ email }, { backend }) => {
  const account = ownerOfEmail(backend, email);
  // The token carries the address that was asked for and not the main one of the account, so
  // asking does not reveal it.
  return account ? { jwt: preAuth(backend, { ...account, email: normalizedEmail(email) }) } : refuse('NOT_FOUND');
});

on(authApi.refresh, ['NONE'], ({ jwt, timezone }, { backend, world }) => {
  const claims = backend.tokens.read(jwt);
  // A PREAUTH session is not enough: anybody who knows an e-mail address can get one.
  if (!claims || claims.scope.includes('PREAUTH')) return refuse('BAD_REQUEST');
  // An anonymous visitor has no accountId. They find no account here, pass the next check and get
  // a reply without one.
  const stored = world.account.get(claims.accountId ?? '');
  if (claims.accountId && !stored) return refuse('ACCOUNT_DOES_NOT_EXIST');
  // An edit link can be passed on, so it does not open the account.
  if (claims.sub === 'edit') return { time: clock.now(), locale: stored?.locale, changed: false, isEnabled: !stored?.isDisabled };
  const account = stored && { ...stored, timezone };
  if (account) world.account.set(account.id, account); // a login ends in a page load, and that comes here
  // The token holds a copy of the e-mail address. If the account has a new one, the reply brings a
  // new token, and the refresh with that one reports no change.
  const changed = !!account && account.email !== claims.email;
  return {
    time: clock.now(),
    locale: account?.locale,
    changed,
    ...(changed && { jwt: backend.tokens.sign({ ...claims, email: account.email }) }),
    account: account && accountJson(backend, account),
    isEnabled: !account?.isDisabled,
  };
});

/** The reply to a successful login. */
function logIn(backend: Backend, account: Account, loginVia: string, next?: string | null): LoginData {
  // A loginVia other than these two is taken for the name of a provider.
  const kind = { PASSWORD: 'LOGIN_PASSWORD', LINK: 'LOGIN_LINK' }[loginVia] ?? 'LOGIN_OAUTH';
  const claims = claimsOf(account, ['LOGIN', kind]);
  const jwt = backend.tokens.sign(claims);
  rememberLogin(backend, claims);
  const whitelabel = editionOf(backend.world, account);
  return { jwt, email: account.email, loginVia, locale: account.locale, whitelabel, ...(next && { hyperlink: next }) };
}

/** A session that allows nothing yet. */
function preAuth(backend: Backend, account: Account): string {
  return backend.tokens.sign(claimsOf(account, ['PREAUTH']));
}

function claimsOf({ id, email, isPlatformAdmin }: Account, scope: readonly string[]): TokenClaims {
  // Each token gets a sessionId of its own, also when the same account logs in twice.
  return { scope, accountId: id, profileId: profileIdOf(id), email, sessionId: newId(), admin: isPlatformAdmin };
}

/** Refuses the request if the link that the user came with is invalid. */
function checkNext({ links }: Backend, hyperlink?: string | null): void {
  if (hyperlink) links.read(hyperlink);
}

/** The account of the e-mail address that a link was sent to. It may have been deleted since. */
function accountOf(backend: Backend, { email }: { readonly email: string }): Account {
  const account = ownerOfEmail(backend, email);
  if (!account) throw refuse('HYPERLINK_INVALID');
  return account;
}

/** Marks the e-mail address as verified: opening a link from an e-mail proves ownership. */
function prove({ world }: Backend, account: Account): Account {
  // The object passed in keeps its old flag, so the caller must use the returned copy.
  const proved = { ...account, isUnproved: false };
  world.account.set(account.id, proved);
  return proved;
}
