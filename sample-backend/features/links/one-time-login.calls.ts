/*
 * Serves somebody who arrives with a one-time password: logs them in, looks up the address that a
 * signed proof names, or adds that address to the account. Each call starts in accountOf, which
 * checks the password before it gives out the account. Only the login marks the password as used,
 * so it has to come last; useEmailToken hands the otp back for it.
 */
import type { TokenClaims } from '../../../src/core/session/claims.api';
import { oneTimeLoginApi } from '../../../src/core/session/one-time-login.api';
import { newId } from '../../records/entities';
import type { Backend } from '../../server/backend';
import { on, refuse } from '../../server/protocol';
import type { Account } from '../../world';
import { emailsOf, ownerOfEmail } from '../accounts/accounts';
import { rememberLogin } from '../accounts/login-history';
import { accountJson } from '../accounts/own-account';
import { profileIdOf } from '../../records/event-access';

on(oneTimeLoginApi.use, ['NONE'], (request, { backend }) => {
  const account = accountOf(backend, request);
  // Changes the stored record itself, and only after accountOf has accepted the account, so a
  // refusal leaves the password unused.
  backend.links.readPassword(request).isUsed = true;
  const { id, email, isPlatformAdmin: admin } = account;
  const claims: TokenClaims = {
    scope: ['LOGIN', 'LOGIN_OTP'],
    accountId: id,
    profileId: profileIdOf(id),
    email,
    sessionId: newId(),
    admin,
  };
  rememberLogin(backend, claims);
  const { firstName, lastName, photo } = accountJson(backend, account);
  const contact = { accountId: id, firstName, lastName, email, photo, isRegistered: true };
  return { jwt: backend.tokens.sign(claims), loginVia: 'LINK', locale: account.locale, contact };
});

on(oneTimeLoginApi.parseEmailToken, ['NONE'], (request, { backend }) => {
  const account = accountOf(backend, request);
  const validateEmail = emailOf(backend, request);
  // Nobody owns a free address, hence undefined. The owner is compared as an object, not by its
  // id.
  const isAvailable = [undefined, account].includes(ownerOfEmail(backend, validateEmail));
  return { isAvailable, accountEmail: account.email, validateEmail };
});

on(oneTimeLoginApi.useEmailToken, ['NONE'], (request, { backend }) => {
  const account = accountOf(backend, request);
  const invited = emailOf(backend, request);
  if (![undefined, account].includes(ownerOfEmail(backend, invited))) return refuse('EMAIL_IN_USE');
  const email = request.preferAccountEmail ? account.email : invited;
  // If B is invited to an account with address A, preferring A keeps A as the email and puts B
  // among the aliases; otherwise B becomes the email and the filter keeps it out of them.
  const alias = [...new Set([...emailsOf(account), invited])].filter((it) => it !== email);
  backend.world.account.set(account.id, { ...account, email, alias });
  return { accountId: account.id, otp: request.otp };
});

/** Only whoever has the one-time password may read or change the account. */
function accountOf(backend: Backend, password: { readonly accountId: string; readonly otp: string }): Account {
  // Called for its refusal alone, before the account is looked up.
  backend.links.readPassword(password);
  const account = backend.world.account.get(password.accountId);
  if (!account || account.isDisabled) throw refuse('HYPERLINK_INVALID');
  return account;
}

function emailOf({ links }: Backend, { validate }: { readonly validate: string }): string {
  return links.read(validate, 'EMAIL_VALIDATION').action.email;
}
