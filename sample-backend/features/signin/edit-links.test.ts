/*
 * Follows an edit link from the mail that carries it to the calls that its token opens or is
 * refused. `useLink` has the form sent, takes the link from the mail and exchanges it; `edit` and
 * `editableBy` then act with the token that came back. Guests without a login and users who pass
 * their own login go through the same steps, so the tests can set the two kinds of token side by
 * side. Some tests move the backend's clock to see what remains after the link has expired.
 */
import { authApi } from '../../../src/core/session/auth.api';
import { orgEditLinkApi } from '../../../src/core/session/org-edit-link.api';
import { vendorExportPaths } from '../../../src/core/files/vendor-export.api';
import { DAY } from '../../../src/core/time/time-units';
import { vendorBoothRosterApi } from '../../../src/repositories/booth-roster/vendor-booth-roster.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { contactApi } from '../../../src/repositories/contact/contact.api';
import { eventBoothApi } from '../../../src/repositories/event/event-booth.api';
import { finderApi } from '../../../src/repositories/finder/finder.api';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { searchApi } from '../../../src/repositories/search/search.api';
import { ticketApi } from '../../../src/repositories/ticket/ticket.api';
import { vendorAnalyticsApi } from '../../../src/repositories/vendor/vendor-analytics.api';
import { vendorApi, type VendorUpdate } from '../../../src/repositories/vendor/vendor.api';
import { claimsIn, Tokens } from '../../server/tokens';
import { clock, expect, type SampleBackend, test } from '../../fixtures';

const orgId = 'expo';
const vendorId = 'exhibitor1';

/** Opens the link that `to` gets. */
async function useLink(backend: SampleBackend, to: string, who: { readonly jwt?: string } = {}) {
  // The link is read from the newest mail, so nothing else may send mail between this call and the
  // next.
  await backend.post(vendorApi.sendEditForm, { orgId, vendorId, recipients: [to] }, await backend.as('olga'));
  const { link = '' } = await backend.newestMail();
  // The token is the last segment of the link's path.
  const hyperlink = link.split('/').at(-1)!;
  const reply = await backend.post(orgEditLinkApi.use, { hyperlink, ...who });
  // Throwing here makes a failed exchange visible at once, and narrows the type so that
  // `reply.jwt` can be used below.
  if (!reply.success) throw new Error(reply.reason);
  return { ...reply, hyperlink, headers: { authorization: `Bearer ${reply.jwt}` } };
}

/**
 * The author is the account that the token names, and never an organiser, so that a change is
 * accepted on the strength of the edit link alone.
 */
const edit = (backend: SampleBackend, { jwt, headers }: Awaited<ReturnType<typeof useLink>>) => {
  const editAuthor = { accountId: claimsIn(jwt)?.accountId ?? '', isOrganiser: false };
  return backend.post(vendorApi.update, { orgId, vendorId, editAuthor, phone: '1' }, headers);
};

/** What the app offers to edit. */
async function editableBy(backend: SampleBackend, { jwt, headers }: Awaited<ReturnType<typeof useLink>>) {
  const admin = claimsIn(jwt)?.accountId;
  const found = await backend.post(searchApi.vendorQuery, { orgId, admin, limit: 50, cursor: null }, headers);
  // A refused search yields false, not an empty list, so a test that expects [] also proves that
  // the search was answered.
  return found.success && found.vendors.map((it) => it.vendorId);
}

// olga may send edit forms with her login, but she passes no login here, so her link must give her
// no more than it gives the outside address.
for (const to of ['office@quay.test', 'olga@sample.test'])
  test(`whoever has the edit link of ${to} edits that exhibitor, and sees nothing else of the event`, async ({ backend }) => {
    const guest = await useLink(backend, to);
    expect(await edit(backend, guest)).toMatchObject({ vendor: { phone: '1' } });
    expect(await editableBy(backend, guest)).toEqual([vendorId]);
    expect(await backend.post(vendorApi.list, { orgId, limit: 50, cursor: null }, guest.headers)).toMatchObject({
      reason: 'AUTH_INSUFFICIENT_SCOPE',
    });

    // 31 days lie beyond the life of the link. It is the link itself that is tried again here, not
    // the token it gave.
    clock.set(clock.now() + 31 * DAY);
    expect(await backend.post(orgEditLinkApi.use, { hyperlink: guest.hyperlink })).toMatchObject({ reason: 'HYPERLINK_EXPIRED' });
  });

test('an edit link that is passed on opens nothing of the account of its addressee', async ({ backend }) => {
  const { headers, jwt } = await useLink(backend, 'anna@sample.test');
  const blurb = { blurbType: 'TEXT', preview: 'Just for you', fulltext: null } as const;
  // Something must be waiting for anna, or the empty channel below would prove nothing.
  await backend.post(chatApi.addBlurb, { chatId: 'PAIR-anna-ben', progressId: '1', blurb }, await backend.as('ben'));
  const found = await backend.post(contactApi.read, { accountIdList: ['tessa'] }, headers);
  // The call as a whole is answered; the refusal stands with the single account that was asked
  // for.
  expect(found).toMatchObject({ contactById: { tessa: { reason: 'FORBIDDEN' } } });
  expect(found.channel).toEqual([]);
  const ticket = { orgId, provider: 'MIVORA', ticketId: 'T1001' } as const;
  // The ticket is found, but its content stays masked for a guest token.
  expect(await backend.post(ticketApi.read, { orgTicketIdList: [ticket] }, headers)).toMatchObject({
    ticketById: { 'expo-MIVORA-T1001': { model: { isMasked: true } } },
  });
  // A guest token can be refreshed, but it comes back unchanged and without the account that it
  // names.
  const refreshed = await backend.post(authApi.refresh, { jwt, timezone: '', clientTime: 0, bootDuration: 0 });
  expect(refreshed).toMatchObject({ success: true, changed: false });
  expect(refreshed).not.toHaveProperty('account');
});

test('whoever has edited by a link is known by the address, and can still sign up, once', async ({ backend }) => {
  const email = 'office@quay.test';
  const { jwt, headers } = await useLink(backend, email);
  // The guest token already carries an account id for this address, yet the address does not count
  // as registered.
  expect(await backend.post(authApi.info, { email, accountId: null })).toMatchObject({ isRegistered: false });
  const accountId = claimsIn(jwt)!.accountId!;
  // The guest puts their own account among the pending staff, and olga can then look up the
  // address behind that id.
  const asStaff = { orgId, vendorId, editAuthor: { accountId, isOrganiser: false }, staffPending: [accountId] };
  await backend.post(vendorApi.update, asStaff, headers);
  const contact = await backend.post(contactApi.read, { accountIdList: [accountId] }, await backend.as('olga'));
  expect(contact).toMatchObject({ contactById: { [accountId]: { model: { email } } } });
  const client = { locale: 'EN_US', timezone: 'Europe/Berlin' };
  // The invitation is signed directly, without a mail, and bound to the same address as the edit
  // link.
  const hyperlink = new Tokens('sample-password').signLink({ actionType: 'ORG_INVITE', orgId, interactive: false }, { to: email });
  const registered = await backend.post(authApi.registerHyperlink, { ...client, hyperlink });
  // Signing up takes over the account id from the guest token, so what was stored under that id,
  // such as the pending staff entry above, still belongs to the same person.
  expect(registered.success && claimsIn(registered.jwt)?.accountId).toBe(accountId);
  expect(await backend.post(authApi.register, { ...client, email, password: 'engine', hyperlink: null })).toMatchObject({
    reason: 'EMAIL_EXISTS',
  });
});

// Both tokens come from links of the same age, and after 31 days they fail in different ways. The
// guest token has run out as a whole, so it is invalid. The login is still accepted, but its edit
// claim has ended, so the change is forbidden and the search finds nothing to edit.
test('what an edit link has opened closes with it, and a login stays', async ({ backend }) => {
  const login = await backend.login('ben');
  const guest = await useLink(backend, 'office@quay.test');
  const user = await useLink(backend, 'ben@sample.test', { jwt: login.success ? login.jwt : '' });
  clock.set(clock.now() + 31 * DAY);
  expect(await edit(backend, guest)).toMatchObject({ reason: 'AUTH_INVALID_JWT' });
  expect(await edit(backend, user)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await editableBy(backend, user)).toEqual([]);
});

// Being allowed to edit an exhibitor must not open its figures, meetings, calendar slots or leads.
// ben uses the link with his login, so it is the combined token that is tried here.
test('an edit link tells its addressee nothing of the visitors, also with a login', async ({ backend, request }) => {
  const login = await backend.login('ben');
  const { headers, jwt } = await useLink(backend, 'ben@sample.test', { jwt: login.success ? login.jwt : '' });
  const [own, meetings] = [{ orgId, vendorId }, { queryFilter: 'LATEST', cursor: null } as const];
  const figures = { visitors: true, visitorsByDay: true, visitorsTotal: true, limit: null } as const;
  const slot = { ...own, isLocal: true, onBehalfOf: 'anna' };
  const refused = [
    await backend.post(vendorAnalyticsApi.search, { ...own, ...figures }, headers),
    await backend.post(eventBoothApi.query, { ...own, ...meetings }, headers),
    await backend.post(eventBoothApi.adminRead, { ...own, eventIdArray: [] }, headers),
    await backend.post(finderApi.booth, slot, headers),
    await backend.post(vendorBoothRosterApi.update, { ...own, autoConfirm: true }, headers),
  ];
  // The expected list is built from the replies, so it has the same length and every call has to
  // be refused.
  expect(refused).toMatchObject(refused.map(() => ({ reason: 'FORBIDDEN' })));
  const data = JSON.stringify({ vendorId, profileId: 'benPrf', chat: false, profile: true });
  // The export is requested as a plain form with the token in a field instead of a header, so the
  // refusal shows as an HTTP status.
  const leads = await request.post(vendorExportPaths.leads, { form: { orgId, jwt, data, spreadsheetFormat: 'CSV' } });
  expect(leads.status()).toBe(403);
});

// nina has not joined the event, so her case shows that editing by a link needs no profile there.
for (const name of ['ben', 'nina'])
  test(`${name}, who is logged in, stays so, and edits the exhibitor by the link`, async ({ backend }) => {
    const login = await backend.login(name);
    const user = await useLink(backend, `${name}@sample.test`, { jwt: login.success ? login.jwt : '' });
    // The scopes are those of the login; ORG_EDIT is not mixed in, because the right to edit sits
    // in the `org` claim.
    expect(claimsIn(user.jwt)).toMatchObject({ scope: ['LOGIN', 'LOGIN_PASSWORD'], accountId: name });
    expect(await editableBy(backend, user)).toEqual([vendorId]);
    expect(await edit(backend, user)).toMatchObject({ vendor: { iAmAdmin: true } });
    // The claim covers the exhibitor of the link and no other.
    const other = await backend.post(vendorApi.readSource, { orgId, vendorIdList: ['exhibitor0'] }, user.headers);
    expect(other).toMatchObject({ vendorById: { exhibitor0: { reason: 'FORBIDDEN' } } });
  });

test('whom an edit link names is on the staff once they have joined, and an organiser has agreed, who is asked then', async ({
  backend,
}) => {
  const [guest, nina, olga] = [await useLink(backend, 'office@quay.test'), await backend.as('nina'), await backend.as('olga')];
  const update = (accountId: string, changes: VendorUpdate, who: Record<string, string>) =>
    backend.post(vendorApi.update, { orgId, vendorId, editAuthor: { accountId, isOrganiser: who === olga }, ...changes }, who);
  const entry = { accountId: null, email: 'nina@sample.test', firstName: '', lastName: '', source: 'MIVORA' } as const;
  // nina has to be among the guest's contacts before they can name her by account id in the next
  // call.
  await backend.post(contactApi.manage, { contacts: { add: [entry], remove: [] } }, guest.headers);
  await update(claimsIn(guest.jwt)!.accountId!, { staffPending: ['nina'] }, guest.headers);
  expect(await backend.newestMail()).toMatchObject({ to: 'nina@sample.test', subject: expect.stringContaining('Halvoro') });

  const join = () => backend.post(orgProfileApi.join, { orgId, auth: { conferenceCode: 'EXPO' } }, nina);
  // Naming nina has so far only invited her. Joining raises the question to the organisers,
  // because a guest with an edit link cannot put anybody on the staff by themselves.
  await join();
  const question = { text: expect.stringMatching(/nina@sample.test.* work for Halvoro/) };
  expect(await backend.newestMail()).toMatchObject(question);
  const read = await backend.post(vendorApi.read, { orgId, vendorIdList: [vendorId] }, olga);
  // Pending staff are listed by account id and confirmed staff by profile id, hence `nina` and
  // `ninaPrf`.
  const unconfirmed = { staff: expect.not.arrayContaining(['ninaPrf']), staffPending: ['nina'] };
  expect(read).toMatchObject({ vendorById: { [vendorId]: { model: unconfirmed } } });
  expect(await update('olga', { staff: ['ninaPrf'], staffPending: [] }, olga)).toMatchObject({
    vendor: { staff: ['ninaPrf'], staffPending: [] },
  });
});
