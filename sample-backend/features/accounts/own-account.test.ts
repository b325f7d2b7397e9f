/*
 * Walks through what users can do with their own account: change its fields, password and
 * addresses, and read the address book and the edition of an agency. Most tests make a change as
 * one account and then read as another, or in another session, to show how far the change reaches.
 * Refused attempts are mixed in before the successful ones, so that a later read also proves that
 * they left no trace.
 */
import { decodeHyperlink } from '../../../src/core/hyperlinks/hyperlink.api';
import { authApi } from '../../../src/core/session/auth.api';
import { accountApi, type AccountChanges } from '../../../src/repositories/account/account.api';
import { filofaxApi } from '../../../src/repositories/filofax/filofax.api';
import { fullProfileApi } from '../../../src/repositories/full-profile/full-profile.api';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { whitelabelApi } from '../../../src/repositories/whitelabel/whitelabel.api';
import { expect, test } from '../../fixtures';

test('users change their account, but not what others decide', async ({ backend }) => {
  const sam = await backend.as('sam');
  // The sample event is closed to the public first, so that switching to it can be refused below.
  await backend.control('change', { kind: 'event', id: 'summit', fields: { isPublic: false } });
  const update = (changes: AccountChanges) => backend.post(accountApi.update, changes, sam);
  // The type does not allow this field, hence the cast. The backend has to refuse it at run time
  // as well.
  expect(await update({ email: 'olga@sample.test' } as AccountChanges)).toMatchObject({ reason: 'BAD_REQUEST' });
  expect(await update({ lastSwitchedOrgId: 'summit' })).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await update({ lastSwitchedOrgId: 'forum', firstName: 'Samuel' })).toMatchObject({ success: true });
  // The address is still the old one after the refused change. The event switched to has moved to
  // the front of the recent ones, and the refused one is missing.
  expect(await backend.post(accountApi.read, {}, sam)).toMatchObject({
    firstName: 'Samuel',
    lastName: 'Kilbride',
    email: 'sam@sample.test',
    lastSwitchedOrgId: 'forum',
    recentOrgIds: ['forum', 'expo'],
    isEnabled: true,
  });
  // The headers stay the same, so this shows that disabling an account also stops a session that
  // is already open.
  await backend.control('change', { kind: 'account', id: 'sam', fields: { isDisabled: true } });
  expect(await backend.post(accountApi.read, {}, sam)).toMatchObject({ success: false });
});

test('what users change of themselves shows in all their events', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  // Null clears a field, while one that is left out, such as the company, keeps its value.
  await backend.post(accountApi.update, { lastName: 'Winter', jobTitle: 'Mayor', country: null }, anna);
  expect(await backend.post(fullProfileApi.read, { profileId: 'annaPrf' }, olga)).toMatchObject({
    lastName: 'Winter',
    jobTitle: 'Mayor',
    companyName: 'City of Elmsund',
    country: null,
  });
  // The file must be uploaded first, because the change to the portfolio refers to it by its
  // temporary id.
  const tempFileId = await backend.upload(Buffer.from('%PDF-'), 'application/pdf', anna);
  const portfolio = [{ action: 'ADD_DOCUMENT' as const, tempFileId, name: 'CV.pdf' }];
  for (const [change, expected] of [
    [{ isReachableChat: false }, { isReachableChat: false }],
    [{ portfolio }, { portfolio: { items: [{ preview: { name: 'CV.pdf' } }] } }],
  ] as const) {
    await backend.post(accountApi.update, change, anna);
    // Read by another account, whose reply also carries the news of the changed profile in its
    // channel.
    const shown = await backend.post(fullProfileApi.read, { profileId: 'annaPrf' }, olga);
    expect(shown).toMatchObject(expected);
    expect(shown.channel).toContainEqual({ type: 'PROFILE_CHANGE', data: { orgId: 'expo', profileId: 'annaPrf' } });
  }
});

test('texts come in the language of the page, else in that of the account', async ({ backend }) => {
  const anna = await backend.as('anna');
  // The account is set to German, so an English answer can only be due to the header of the
  // request.
  await backend.post(accountApi.update, { locale: 'DE_DE' }, anna);
  const request = { orgId: 'expo', profileIdList: ['annaPrf'] };
  const jobIn = async (language?: string) => {
    // Without a language the header is absent altogether, which is the case where the account's
    // own locale decides.
    const reply = await backend.post(orgProfileApi.read, request, { ...anna, ...(language && { 'accept-language': language }) });
    return reply.success && reply.profileById['annaPrf']?.success && reply.profileById['annaPrf'].model.jobTitle;
  };
  expect([await jobIn('en-US'), await jobIn()]).toEqual(['Freight Planner', 'Planerin Wirtschaftsverkehr']);
});

test('a new password needs the old one, and ends all sessions but its own', async ({ backend }) => {
  // Two logins of one account give two sessions: the first changes the password, the second has to
  // end.
  const [anna, other] = [await backend.as('anna'), await backend.as('anna')];
  const change = (oldPassword: string, newPassword: string) => backend.post(accountApi.changePassword, { oldPassword, newPassword }, anna);
  expect(await change('wrong', 'new-password')).toMatchObject({ reason: 'WRONG_PASSWORD' });
  expect(await change('sample-password', 'onlyletters')).toMatchObject({ reason: 'INVALID_NEW_PASSWORD' });
  expect(await change('sample-password', 'new-password')).toMatchObject({ success: true });
  // Sent with the same headers as before, so the session that changed the password is shown to
  // have outlived the change.
  expect(await change('new-password', 'newer-password')).toMatchObject({ success: true });
  expect(await backend.post(accountApi.read, {}, other)).toMatchObject({ reason: 'AUTH_INVALID_JWT' });
  expect(await backend.login('anna')).toMatchObject({ reason: 'INVALID_PASSWORD' });
});

test('who only knows an address learns nothing of its account', async ({ backend }) => {
  const pre = await backend.post(authApi.pre, { email: 'anna@sample.test' });
  const refresh = { jwt: pre.success ? pre.jwt : '', timezone: 'Europe/Berlin', clientTime: 0, bootDuration: 0 };
  // Asking with an address alone yields a token, but that token must not be good for a refresh,
  // whose answer holds the account.
  expect(await backend.post(authApi.refresh, refresh)).toMatchObject({ reason: 'BAD_REQUEST' });
});

test('another address is added by who owns it, and can become the main one, while the former still logs in', async ({ backend }) => {
  const [anna, ben] = [await backend.as('anna'), await backend.as('ben')];
  const send = (email: string) => backend.post(accountApi.sendEmailAliasLink, { email, primary: false }, anna);
  expect(await send('ben@sample.test')).toMatchObject({ reason: 'EMAIL_IN_USE' });
  // Here the name lacks the domain, so it is no address at all.
  expect(await send('anna')).toMatchObject({ reason: 'INVALID_EMAIL' });
  // Written with a capital, but expected in lower case once it is added.
  expect(await send('Anna@home.test')).toMatchObject({ success: true });
  const { link = '' } = await backend.newestMail();
  // The mail holds a whole link, while the call takes only the part after '#/action/'.
  const hyperlink = link.replace(/^.*#\/action\//, '');
  const { action } = decodeHyperlink(hyperlink);
  // Ben tries while the link is still unused, so the refusal is due to the account and not to an
  // expired link.
  expect(await backend.post(accountApi.addEmailAlias, { hyperlink, action }, ben)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(accountApi.addEmailAlias, { hyperlink, action }, anna)).toMatchObject({
    account: { alias: ['anna@home.test'] },
  });
  // The same account and link as just before: a link works once.
  expect(await backend.post(accountApi.addEmailAlias, { hyperlink, action }, anna)).toMatchObject({ reason: 'HYPERLINK_EXPIRED' });

  const change = { email: 'anna@home.test', mutation: 'PRIMARY' } as const;
  const changed = await backend.post(accountApi.updateEmailAlias, change, anna);
  // The two addresses trade places, so the former main one stays with the account as an alias.
  expect(changed).toMatchObject({ account: { email: 'anna@home.test', alias: ['anna@sample.test'] } });
  // The change hands out a new token, which is used for the refresh below.
  const jwt = (changed.success && changed.jwt) || '';
  const refresh = { jwt, timezone: 'Europe/Berlin', clientTime: 0, bootDuration: 0 };
  expect(await backend.post(authApi.refresh, refresh)).toMatchObject({ changed: false, account: { email: 'anna@home.test' } });
  expect(await backend.login('anna')).toMatchObject({ email: 'anna@home.test' });
});

test('the address book holds what is the own, and keeps pins', async ({ backend }) => {
  const read = async (name: string) => backend.post(filofaxApi.read, {}, await backend.as(name));
  expect(await read('nina')).toMatchObject({ organizations: [], agencies: [] });
  expect(await read('ben')).toMatchObject({ organizations: ['expo'], agencies: [] });
  expect(await read('agnes')).toMatchObject({ organizations: ['expo', 'summit', 'closed', 'forum'], agencies: ['townway', 'quayside'] });

  const pin = async (change: object) => backend.post(filofaxApi.update, { organizations: change }, await backend.as('agnes'));
  expect(await pin({ add: ['expo', 'forum'] })).toMatchObject({ pinnedOrganizations: ['expo', 'forum'] });
  // Removing one pin leaves the other, so changes are applied to the stored pins and do not
  // replace them. Each call logs in anew, which shows that pins outlast a session.
  expect(await pin({ remove: ['expo'] })).toMatchObject({ pinnedOrganizations: ['forum'], pinnedAgencies: [] });
});

test('everybody sees the edition of an agency, which its own people edit', async ({ backend }) => {
  const read = (source: boolean, headers = {}) => backend.post(whitelabelApi.read, { agencyIdList: ['townway', 'other'], source }, headers);
  // Read without any login. The unknown agency fails in its own entry and does not spoil the
  // other.
  expect(await read(false)).toMatchObject({
    whitelabelById: { townway: { model: { name: 'Townway Events' } }, other: { reason: 'NOT_FOUND' } },
  });
  // With the source flag the texts come in all their languages, for editing, so an outsider is
  // refused.
  expect(await read(true, await backend.as('olga'))).toMatchObject({ whitelabelById: { townway: { reason: 'FORBIDDEN' } } });
  expect(await read(true, await backend.as('agnes'))).toMatchObject({
    whitelabelById: { townway: { model: { nameSource: { DE_DE: 'Townway Veranstaltungen' } } } },
  });
  expect(await backend.login('agnes')).toMatchObject({ whitelabel: { agencyId: 'townway', name: 'Townway Events' } });
});
