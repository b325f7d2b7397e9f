/*
 * Tests sign-in from the outside: the tests post requests to the sample backend and read the mails
 * it sends, or sign links themselves with the same key. They cover registration and proof of an
 * address, links and their end, wrong passwords, resets, further addresses of an account, and what
 * a refresh reports. Several depend on the order of their steps, because each step changes the
 * accounts that the next one meets. Refusals are compared by their reason, so that a request
 * failing for another cause does not pass.
 */
import { hyperlinkApi } from '../../../src/core/hyperlinks/hyperlink-calls.api';
import { decodeHyperlink } from '../../../src/core/hyperlinks/hyperlink.api';
import { authApi } from '../../../src/core/session/auth.api';
import { oneTimeLoginApi } from '../../../src/core/session/one-time-login.api';
import { accountApi } from '../../../src/repositories/account/account.api';
import { organizationApi } from '../../../src/repositories/organization/organization.api';
import { clock, expect, type SampleBackend, test } from '../../fixtures';
import { Tokens } from '../../server/tokens';

const client = { locale: 'DE_DE', timezone: 'Europe/Berlin' };
/**
 * No account has this address at the start of a test, so the tests can register it.
 */
const ada = { ...client, email: 'ada@sample.test', password: 'engine', hyperlink: null };
/**
 * Signed without a recipient, this link is valid but proves no address.
 */
const invitation = { actionType: 'ORG_INVITE', orgId: 'expo', interactive: false } as const;

/** Signs links as the sample backend does, so that a test need not wait for one to expire. */
const tokens = new Tokens('sample-password');

/**
 * Keeps what follows the last slash, which is the form in which the requests take a link.
 */
const tokenOf = (link: string) => link.replace(/^.*\//, '');
const bearer = (jwt: string) => ({ authorization: `Bearer ${jwt}` });

async function refresh(backend: SampleBackend, jwt: string) {
  return backend.post(authApi.refresh, { jwt, timezone: client.timezone, clientTime: clock.now(), bootDuration: 1 });
}

test('lets a new account in once its address is proved', async ({ backend }) => {
  // As the link names no recipient, the account starts unproved although the link itself is valid.
  const hyperlink = tokens.signLink(invitation, {});
  // The space and the capital letter are there on purpose: the reply has the normalized address.
  const registered = await backend.post(authApi.register, { ...ada, email: ' Ada@Sample.test', hyperlink });
  expect(registered).toMatchObject({ success: true, email: ada.email, locale: 'DE_DE', hyperlink });
  const source = { orgIdList: ['expo'], locale: 'EN_US', source: false };
  const asAda = registered.success ? bearer(registered.jwt) : {};
  // The token from the registration has the scope PREAUTH. It is recognized but allows no change,
  // while the read below, which does not ask for the source, succeeds.
  expect(await backend.post(organizationApi.update, { orgId: 'expo' }, asAda)).toMatchObject({ reason: 'AUTH_INSUFFICIENT_SCOPE' });
  expect(await backend.post(organizationApi.read, source, asAda)).toMatchObject({ success: true });
  // The password is right, so the missing proof is what stops the login.
  expect(await backend.post(authApi.login, ada)).toMatchObject({ reason: 'NOT_VALIDATED' });
  expect(await backend.post(authApi.register, ada)).toMatchObject({ reason: 'EMAIL_EXISTS' });

  const { link, subject } = await backend.newestMail();
  expect({ link, subject }).toEqual({
    link: expect.stringContaining('/hyperlink/de_de/'),
    subject: 'Bitte bestätigen Sie Ihre E-Mail-Adresse',
  });
  const token = tokenOf(link!);
  expect(decodeHyperlink(token)).toMatchObject({ action: { actionType: 'EMAIL_VALIDATION' }, to: ada.email });
  // The reply brings back the invitation from the registration, which travelled inside the mailed
  // link as its next one.
  expect(await backend.post(authApi.validateEmail, { ...client, hyperlink: token })).toMatchObject({ email: ada.email, hyperlink });
  // The first use consumed the link, long before its three days are over.
  expect(await backend.post(authApi.validateEmail, { ...client, hyperlink: token })).toMatchObject({ reason: 'HYPERLINK_EXPIRED' });
  expect(await backend.post(authApi.login, ada)).toMatchObject({ success: true, loginVia: 'PASSWORD' });
  expect(await backend.post(authApi.login, { ...ada, password: 'other' })).toMatchObject({ reason: 'INVALID_PASSWORD' });
});

test('refuses what cannot be an address or a password', async ({ backend }) => {
  expect(await backend.post(authApi.register, { ...ada, email: 'ada' })).toMatchObject({ reason: 'INVALID_EMAIL' });
  // Three letters are below the minimum of five.
  expect(await backend.post(authApi.register, { ...ada, password: 'eng' })).toMatchObject({ reason: 'INVALID_PASSWORD' });
});

test('makes an account of a link that was sent to its address, without a password', async ({ backend }) => {
  // Leaving out `to` gives a link that anybody could have received, hence the first refusal.
  const register = (to?: string) => backend.post(authApi.registerHyperlink, { ...client, hyperlink: tokens.signLink(invitation, { to }) });
  expect(await register()).toMatchObject({ reason: 'HYPERLINK_INVALID' });
  expect(await register(ada.email)).toMatchObject({ success: true, email: ada.email, loginVia: 'LINK' });
  expect(await register(ada.email)).toMatchObject({ reason: 'EMAIL_EXISTS' });
  // The account was made without a password, so the client must not offer to log in with one.
  expect(await backend.post(authApi.info, { email: ada.email, accountId: null })).toMatchObject({
    isRegistered: true,
    isPasswordEnabled: false,
  });
  expect(await backend.post(authApi.info, { email: 'bea@sample.test', accountId: null })).toMatchObject({ isRegistered: false });
});

test('forgets the password of a stranger when the owner of the address logs in', async ({ backend }) => {
  await backend.post(authApi.register, ada);
  // This stands for the mail that the owner of the address opens. Registering alone has left the
  // account unproved, with the password from the request.
  const hyperlink = tokens.signLink({ actionType: 'LOGIN', email: ada.email }, {});
  expect(await backend.post(authApi.useMagicLink, { ...client, hyperlink })).toMatchObject({ success: true });
  // The password that worked for nobody yet is now wrong, not merely waiting for a proof.
  expect(await backend.post(authApi.login, ada)).toMatchObject({ reason: 'INVALID_PASSWORD' });
});

test('keeps the password that the owner of an unproved address chooses', async ({ backend }) => {
  await backend.post(authApi.register, ada);
  // Using a reset link proves the address as well, so the login link that follows finds a proved
  // account and leaves the password alone.
  const reset = tokens.signLink({ actionType: 'PASSWORD_RESET', email: ada.email }, {});
  const reply = await backend.post(authApi.usePasswordReset, { hyperlink: reset, password: 'newer' });
  const hyperlink = reply.success ? reply.hyperlink : '';
  expect(await backend.post(authApi.useMagicLink, { ...client, hyperlink })).toMatchObject({ success: true });
  expect(await backend.post(authApi.login, { ...ada, password: 'newer' })).toMatchObject({ success: true });
});

test('knows its own links, and when they end', async ({ backend }) => {
  const login = { actionType: 'LOGIN', email: 'anna@sample.test' } as const;
  const use = (hyperlink: string) => backend.post(authApi.useMagicLink, { ...client, hyperlink });
  const forged = new Tokens('guessed').signLink(login, {});
  // In turn: an empty link, a malformed one, one signed with another key, one for another action,
  // and one whose address has no account. All give the same reason.
  for (const hyperlink of ['', 'a.b.c', forged, tokens.signLink(invitation, {}), tokens.signLink({ ...login, email: 'x' }, {})])
    expect(await use(hyperlink)).toMatchObject({ reason: 'HYPERLINK_INVALID', reasonEnum: 'UseHyperlinkReason' });
  // One millisecond past the end is enough to expire, and the link below still has nine seconds
  // left.
  expect(await use(tokens.signLink(login, { expires: clock.now() - 1 }))).toMatchObject({ reason: 'HYPERLINK_EXPIRED' });
  expect(await use(tokens.signLink(login, { expires: clock.now() + 9_000 }))).toMatchObject({ success: true, loginVia: 'LINK' });
  // The link to go on with is checked before any mail is sent, although the address itself is
  // known.
  expect(await backend.post(authApi.sendLoginLink, { email: login.email, hyperlink: forged })).toMatchObject({
    reason: 'HYPERLINK_INVALID',
  });
  expect(await backend.post(authApi.sendLoginLink, { email: ada.email, hyperlink: null })).toMatchObject({ reason: 'NOT_FOUND' });
});

test('takes no more passwords after five wrong ones, until the password is reset', async ({ backend }) => {
  // Each of the five is still answered as a wrong password. The next attempt is turned down even
  // with the right one.
  for (let i = 0; i < 5; i++) expect(await backend.login('anna', 'wrong')).toMatchObject({ reason: 'INVALID_PASSWORD' });
  expect(await backend.login('anna')).toMatchObject({ reason: 'RATE_LIMIT_EXCEEDED' });
  // The wrong passwords are counted per account, so Ben is not affected.
  expect(await backend.login('ben')).toMatchObject({ success: true });

  await backend.post(authApi.sendPasswordReset, { email: 'anna@sample.test', hyperlink: null });
  const hyperlink = tokenOf((await backend.newestMail()).link!);
  const reset = (password: string) => backend.post(authApi.usePasswordReset, { hyperlink, password });
  // Three letters are too few, but the link survives the refusal and works in the next step.
  expect(await reset('new')).toMatchObject({ reason: 'INVALID_PASSWORD' });
  expect(await reset('newer')).toMatchObject({ success: true });
  // This password is long enough, so the refusal comes from the link, which has been used.
  expect(await reset('newest')).toMatchObject({ reason: 'HYPERLINK_EXPIRED' });
  expect(await backend.login('anna')).toMatchObject({ reason: 'INVALID_PASSWORD' });
  // The login also shows that the reset has cleared the count of wrong passwords.
  expect(await backend.login('anna', 'newer')).toMatchObject({ success: true });
});

test('a password reset ends the sessions of that account', async ({ backend }) => {
  const jwtOf = async (name: string, password?: string) => {
    const reply = await backend.login(name, password);
    return reply.success ? reply.jwt : '';
  };
  // Both sessions begin before the reset. Ben's is the control that must outlive it.
  const [old, ben] = [await jwtOf('anna'), await jwtOf('ben')];
  await backend.post(authApi.sendPasswordReset, { email: 'anna@sample.test', hyperlink: null });
  await backend.post(authApi.usePasswordReset, { hyperlink: tokenOf((await backend.newestMail()).link!), password: 'newer' });

  // The same ended token gives two reasons: the refresh reads it itself and answers BAD_REQUEST,
  // while a request with a bearer token is stopped by the check of the token.
  expect(await refresh(backend, old)).toMatchObject({ reason: 'BAD_REQUEST' });
  expect(await backend.post(organizationApi.update, { orgId: 'expo' }, bearer(old))).toMatchObject({ reason: 'AUTH_INVALID_JWT' });
  // Anna's second token was made after the reset, so the account is open to new sessions.
  for (const jwt of [ben, await jwtOf('anna', 'newer')]) expect(await refresh(backend, jwt)).toMatchObject({ success: true });
});

test('after a new password, no link from before it opens the account', async ({ backend, request }) => {
  const email = 'anna@sample.test';
  const wanted = { email, hyperlink: null };
  // Waits for the request before it looks for the mail, or it would pick up an older one. For the
  // same reason the mails are requested one after another.
  const mailed = async (sending: Promise<{ readonly success: boolean }>) => {
    await sending;
    return tokenOf((await backend.newestMail()).link!);
  };
  const uses = {
    login: (hyperlink: string) => backend.post(authApi.useMagicLink, { ...client, hyperlink }),
    reset: (hyperlink: string) => backend.post(authApi.usePasswordReset, { hyperlink, password: 'newest' }),
    proof: (hyperlink: string) => backend.post(authApi.validateEmail, { ...client, hyperlink }),
  };
  // The order of the entries matters: the first change needs the password that Anna starts with,
  // and the second works with whichever password is set.
  const changes = {
    'in the settings': async () =>
      backend.post(accountApi.changePassword, { oldPassword: 'sample-password', newPassword: 'new-password' }, await backend.as('anna')),
    'by a link': async () => uses.reset(await mailed(backend.post(authApi.sendPasswordReset, wanted))),
  };
  for (const [way, change] of Object.entries(changes))
    await test.step(way, async () => {
      const provider = { email, linkTarget: 'PAIR_CHAT', linkId: 'ben', validate: 'proof' };
      // The redirect is not followed, because the one-time password is in its address.
      const { location = '' } = (await request.get('/ext/google/login', { params: provider, maxRedirects: 0 })).headers();
      // Takes the account and the one-time password from the path. Without a match both are empty,
      // and the check further down then fails on its reason.
      const [, accountId = '', otp = ''] = /link-auth\/(\w+)\/([\w-]+)/.exec(location) ?? [];
      const links = {
        login: await mailed(backend.post(authApi.sendLoginLink, wanted)),
        reset: await mailed(backend.post(authApi.sendPasswordReset, wanted)),
        proof: await mailed(backend.post(authApi.sendValidationEmail, wanted)),
      };
      const reply = await change();
      expect(reply).toMatchObject({ success: true });
      // None of these links has been used or is out of time. The reset by link used a later one of
      // its own, so it is the new password that ends them.
      for (const kind of ['login', 'reset', 'proof'] as const)
        expect(await uses[kind](links[kind])).toMatchObject({ reason: 'HYPERLINK_EXPIRED' });
      expect(await backend.post(oneTimeLoginApi.use, { accountId, otp, locale: null })).toMatchObject({ reason: 'HYPERLINK_EXPIRED' });
      // A reset replies with a fresh login link, whereas a change in the settings does not, so one
      // is requested by mail. Either way, a link made after the change works.
      const next = 'hyperlink' in reply ? reply.hyperlink : await mailed(backend.post(authApi.sendLoginLink, wanted));
      expect(await uses.login(next)).toMatchObject({ success: true });
    });
});

test('makes no account for the further address of another one, in whichever way', async ({ backend, request }) => {
  const { email } = ada;
  // Makes Ada's address a further address of Ben's account.
  await backend.control('change', { kind: 'account', id: 'ben', fields: { alias: [email] } });
  expect(await backend.post(authApi.register, ada)).toMatchObject({ reason: 'EMAIL_EXISTS' });

  await backend.post(authApi.sendRegistrationLink, { ...client, email, hyperlink: null });
  // This link has the address as its recipient and a language for a new account, so it would make
  // one if the address were free.
  const hyperlink = tokenOf((await backend.newestMail()).link!);
  expect(await backend.post(authApi.registerHyperlink, { ...client, hyperlink })).toMatchObject({ reason: 'EMAIL_EXISTS' });
  // The same link logs in to Ben's account instead, and the reply shows his main address.
  expect(await backend.post(authApi.useMagicLink, { ...client, hyperlink })).toMatchObject({ email: 'ben@sample.test' });

  const provider = await request.get('/ext/google/login', { params: { email }, maxRedirects: 0 });
  // Login by a provider follows the same rule: the link it leads to is for Ben's main address.
  expect(decodeHyperlink(tokenOf(provider.headers()['location']!)).action).toMatchObject({ email: 'ben@sample.test' });
});

test('logs in by every address of an account, and guessing by another one does not help', async ({ backend }) => {
  // The capital letters differ from the stored alias, so the lookup has to normalize the address.
  const further = { ...client, email: 'Ben@Work.test', password: 'sample-password', hyperlink: null };
  await backend.control('change', { kind: 'account', id: 'ben', fields: { alias: ['ben@work.test'] } });
  // Nobody, somebody else and the owner ask in turn, and the address counts as their own for Ben
  // alone.
  for (const [accountId, isOwnEmail] of [
    [null, false],
    ['anna', false],
    ['ben', true],
  ] as const)
    expect(await backend.post(authApi.info, { email: further.email, accountId })).toMatchObject({
      isRegistered: true,
      email: 'ben@work.test', // whoever asks does not learn the others
      isOwnEmail,
    });
  expect(await backend.post(authApi.login, further)).toMatchObject({ success: true, email: 'ben@sample.test' });

  await backend.post(authApi.sendLoginLink, further);
  const mail = await backend.newestMail();
  // The mail goes to the address that was typed in, while the login below replies with the main
  // one.
  expect(mail.to).toBe('ben@work.test');
  expect(await backend.post(authApi.useMagicLink, { ...client, hyperlink: tokenOf(mail.link!) })).toMatchObject({
    email: 'ben@sample.test',
  });

  // The wrong passwords are given for the main address, and the login by the further one is
  // blocked too, because both lead to one count.
  for (let i = 0; i < 5; i++) await backend.login('ben', 'wrong');
  expect(await backend.post(authApi.login, further)).toMatchObject({ reason: 'RATE_LIMIT_EXCEEDED' });
});

test('tells a session at its refresh what has changed', async ({ backend }) => {
  const anna = await backend.login('anna');
  const jwt = anna.success ? anna.jwt : '';
  const change = (fields: object | null) => backend.control('change', { kind: 'account', id: 'anna', fields });
  expect(await refresh(backend, jwt)).toMatchObject({ locale: 'EN_US', changed: false, isEnabled: true });
  const abroad = { jwt, timezone: 'Asia/Tokyo', clientTime: clock.now(), bootDuration: 1 };
  // The refresh stores the time zone that the client sends and shows it in the account.
  expect(await backend.post(authApi.refresh, abroad)).toMatchObject({ account: { timezone: 'Asia/Tokyo' } });

  await change({ locale: 'DE_DE', email: 'anna@new.test' });
  const changed = await refresh(backend, jwt);
  expect(changed).toMatchObject({ locale: 'DE_DE', changed: true });
  // The new token from the reply has the new address, so the same comparison finds no difference.
  expect(await refresh(backend, (changed.success && changed.jwt) || '')).toMatchObject({ changed: false });

  await change({ isDisabled: true });
  // A disabled account still gets a reply to its refresh, which is how the client learns of it.
  // Other requests that need a login are refused.
  expect(await refresh(backend, jwt)).toMatchObject({ isEnabled: false });
  expect(await backend.post(organizationApi.update, { orgId: 'expo' }, bearer(jwt))).toMatchObject({ reason: 'AUTH_INSUFFICIENT_SCOPE' });
  // Null removes the account, so the token is still valid but its accountId leads nowhere.
  await change(null);
  expect(await refresh(backend, jwt)).toMatchObject({ reason: 'ACCOUNT_DOES_NOT_EXIST' });
  // One more character breaks the signature, which is a different refusal from a missing account.
  expect(await refresh(backend, `${jwt}x`)).toMatchObject({ reason: 'BAD_REQUEST' });
});

test('gives who has only left an address a session that allows nothing', async ({ backend }) => {
  const reply = await backend.post(authApi.pre, { email: 'olga@sample.test' });
  const olga = reply.success ? bearer(reply.jwt) : {};
  const source = { orgIdList: ['expo'], locale: 'EN_US', source: true };
  expect(await backend.post(organizationApi.read, source)).toMatchObject({ organizationById: { expo: { reason: 'FORBIDDEN' } } });
  // The PREAUTH token gives no more access to the source than no token at all.
  expect(await backend.post(organizationApi.read, source, olga)).toMatchObject({ organizationById: { expo: { reason: 'FORBIDDEN' } } });
  expect(await backend.post(authApi.pre, { email: ada.email })).toMatchObject({ reason: 'NOT_FOUND' });
});

test('finds the link behind a short token, a join code and a deep link', async ({ backend }) => {
  const find = async (url: `/${string}`) => {
    const reply = await backend.post({ ...hyperlinkApi.ofAddress, url }, {});
    return reply.success ? decodeHyperlink(reply.hyperlink).action : reply.reason;
  };
  expect(await find('/join/EXPO')).toEqual(invitation);
  expect(await find('/join/NONE')).toBe('NOT_FOUND');
  expect(await find('/go/summit')).toEqual({ actionType: 'ORG', orgId: 'summit', actionTarget: 'START' });
  expect(await find('/go/visitors')).toEqual({ actionType: 'ORG_ANON', orgId: 'expo', configId: 'visitors' });

  const visit = await backend.post({ ...hyperlinkApi.ofAddress, url: '/go/vendor/expo/exhibitor1' }, {});
  // The deep link leads to an anonymous visit, and the reply names the link to go on with. That
  // one must be for the exhibitor and not for the start page.
  const visitor = await backend.post(authApi.useOrgAnonLink, { hyperlink: visit.success ? visit.hyperlink : '' });
  const exhibitor = { actionType: 'VENDOR', orgId: 'expo', vendorId: 'exhibitor1', actionTarget: 'INFO' };
  expect(visitor.success && decodeHyperlink(visitor.hyperlink ?? '').action).toEqual(exhibitor);

  const { hyperlink = '' } = (await backend.post({ ...hyperlinkApi.ofAddress, url: '/join/EXPO' }, {})) as { hyperlink?: string };
  // The last 43 characters of a link are enough for the backend to find the whole of it again.
  const shortToken = hyperlink.slice(-43);
  expect(await backend.post(hyperlinkApi.unshorten, { shortToken })).toMatchObject({ hyperlink });
});
