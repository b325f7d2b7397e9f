/*
 * Plays one-time passwords against the sample backend, from the provider's login that hands them
 * out to the calls that accept them. passwordOf fetches a real password, and the tests then spoil
 * one part of the request at a time to see which reason comes back. The second test also needs a
 * signed proof of an address, which proofOf makes.
 */
import type { APIRequestContext } from '@playwright/test';
import { HOUR } from '../../../src/core/time/time-units';
import { oneTimeLoginApi } from '../../../src/core/session/one-time-login.api';
import { accountApi } from '../../../src/repositories/account/account.api';
import { clock, expect, test } from '../../fixtures';
import { Tokens } from '../../server/tokens';

const { use, parseEmailToken, useEmailToken } = oneTimeLoginApi;
const work = 'anna@firm.test';
/**
 * The proof has to be signed with the key that the backend reads links with, or it would be
 * refused like the forged one below.
 */
const proofOf = (email: string) => new Tokens('sample-password').signLink({ actionType: 'EMAIL_VALIDATION', email }, {});

/** A provider's login leads back with a one-time password, if it was begun with such a link. */
async function passwordOf(request: APIRequestContext, name: string) {
  const params = { email: `${name}@sample.test`, linkTarget: 'PAIR_CHAT', linkId: 'ben', validate: 'proof' };
  // Without following the redirect, since the password stands in its location header.
  const { location = '' } = (await request.get('/ext/google/login', { params, maxRedirects: 0 })).headers();
  // The pattern also checks that linkTarget, linkId and validate came through the provider
  // unchanged. If it does not match, both parts are empty and the calls that use them fail.
  const [, accountId = '', otp = ''] =
    /^\/#\/link-auth\/(\w+)\/([\w-]+)\/PAIR_CHAT\/ben\?loginVia=GOOGLE&validate=proof$/.exec(location) ?? [];
  return { accountId, otp };
}

test('a one-time password logs its own account in, once, and within an hour', async ({ backend, request }) => {
  const anna = await passwordOf(request, 'anna');
  // What a test passes in is spread last, so it replaces the right account or password.
  const login = (password: object) => backend.post(use, { ...anna, locale: null, ...password });
  expect(await login({ otp: 'guessed' })).toMatchObject({ reason: 'HYPERLINK_INVALID' });
  expect(await login({ accountId: 'ben' })).toMatchObject({ reason: 'HYPERLINK_INVALID' });

  // Succeeds although two wrong attempts came before: those do not use the password up.
  const reply = await login({});
  expect(reply).toMatchObject({ success: true, locale: 'EN_US', contact: { accountId: 'anna', firstName: 'Anna' } });
  const session = { authorization: `Bearer ${reply.success && reply.jwt}` };
  expect(await backend.post(accountApi.read, {}, session)).toMatchObject({ accountId: 'anna' });
  expect(await login({})).toMatchObject({ reason: 'HYPERLINK_EXPIRED' });

  // Needs a new password, because the first would be refused as used whatever the time.
  const late = await passwordOf(request, 'anna');
  clock.set(clock.now() + HOUR + 1);
  expect(await login(late)).toMatchObject({ reason: 'HYPERLINK_EXPIRED' });
});

test('the address that a link was sent to is added to the account, and shown if its owner likes', async ({ backend, request }) => {
  const anna = { ...(await passwordOf(request, 'anna')), validate: proofOf(work) };
  // Reads the account anew at each call, so it shows what the last change left behind.
  const addresses = async () => {
    const account = await backend.post(accountApi.read, {}, await backend.as('anna'));
    return account.success && [account.email, account.alias];
  };
  expect(await backend.post(parseEmailToken, { ...anna, otp: 'guessed' })).toMatchObject({ reason: 'HYPERLINK_INVALID' });
  expect(await backend.post(parseEmailToken, { ...anna, validate: 'forged' })).toMatchObject({ reason: 'HYPERLINK_INVALID' });
  // Anna's password is right here; only the address belongs to somebody else.
  const ofBen = { ...anna, validate: proofOf('ben@sample.test') };
  expect(await backend.post(parseEmailToken, ofBen)).toMatchObject({ isAvailable: false });
  expect(await backend.post(useEmailToken, { ...ofBen, preferAccountEmail: false })).toMatchObject({ reason: 'EMAIL_IN_USE' });

  const email = 'anna@sample.test';
  expect(await backend.post(parseEmailToken, anna)).toMatchObject({ isAvailable: true, accountEmail: email, validateEmail: work });
  expect(await backend.post(useEmailToken, { ...anna, preferAccountEmail: true })).toMatchObject({ accountId: 'anna', otp: anna.otp });
  expect(await addresses()).toEqual([email, expect.arrayContaining([work])]);
  // The same password has served several calls by now. It still logs in afterwards, because only
  // that call uses it up.
  await backend.post(useEmailToken, { ...anna, preferAccountEmail: false });
  expect(await backend.post(use, { ...anna, locale: null })).toMatchObject({ contact: { email: work } });
});
