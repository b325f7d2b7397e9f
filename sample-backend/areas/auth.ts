/*
 * Answers a login by password: finds the account by its email address and signs a token that names
 * it.
 */
import { randomUUID } from 'node:crypto';
import { authApi } from '../../src/core/session/auth.api';
import { on, refuse } from '../protocol';

on(authApi.login, ['NONE'], ({ email, password }, { world, backend }) => {
  // Only the typed address is trimmed and lowercased, so accounts have to be stored with
  // lower-case addresses to be found.
  const account = [...world.account.values()].find((it) => it.email === email.trim().toLowerCase());
  if (!account) return refuse('NO_ACCOUNT');
  if (password !== backend.password) return refuse('INVALID_PASSWORD');
  const jwt = backend.tokens.sign({
    scope: ['LOGIN', 'LOGIN_PASSWORD'],
    accountId: account.id,
    profileId: account.id,
    email: account.email,
    sessionId: randomUUID(),
  });
  return { jwt, email: account.email, loginVia: 'PASSWORD', locale: account.locale };
});
