/*
 * Exercises exhibitor pages end to end: requests go through the `backend` fixture to the endpoints
 * that the API modules define, and the tests compare the replies. A test signs people in with
 * `backend.as`, which yields the headers that `backend.post` sends, so the headers decide who is
 * asking, while `editAuthor` in an update only states it. `backend.control` changes stored data
 * directly where a test needs a state to start from. Many steps build on what the preceding calls
 * in the same test have saved, so their order matters. Replies are unions of success and failure,
 * and small local helpers reduce them to a value or a reason.
 */
import { orgExportPaths } from '../../../src/core/files/org-export.api';
import { channelApi } from '../../../src/core/push/channel.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { contactApi, orgContactApi } from '../../../src/repositories/contact/contact.api';
import { signedUrlApi } from '../../../src/repositories/file/signed-url.api';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import type { CustomData } from '../../../src/repositories/organization/custom-field/custom-field.api';
import { vendorApi, type VendorUpdate } from '../../../src/repositories/vendor/vendor.api';
import { expect, type SampleBackend, test, visitor } from '../../fixtures';
import { blankExhibitor } from './exhibitors.testing';
import { Tokens } from '../../server/tokens';

const orgId = 'expo';
/**
 * A draft: organisers can read it, while for other members it does not seem to exist.
 */
const hidden = 'exhibitor39';
/**
 * Only a statement about the editor. It is accepted together with Olga's own headers and refused
 * with those of Vera.
 */
const asOlga = { accountId: 'olga', isOrganiser: true };

/**
 * Reads one exhibitor through the batch endpoint and unwraps its entry. A refused entry becomes `{
 * reason }`; if the whole request fails, the reason is undefined, so a test that expects a certain
 * reason still fails. `request` is spread last to add fields such as `auth`.
 */
async function read(backend: SampleBackend, user: Record<string, string>, vendorId: string, request: object = {}) {
  const reply = await backend.post(vendorApi.read, { orgId, vendorIdList: [vendorId], ...request }, user);
  const answer = reply.success ? reply.vendorById[vendorId] : undefined;
  return answer?.success ? answer.model : { reason: answer?.reason };
}

test('exhibitors are shown to members, visitors and who is invited; drafts to their organisers', async ({ backend }) => {
  const [anna, nina, olga] = [await backend.as('anna'), await backend.as('nina'), await backend.as('olga')];
  // The conference code is enough by itself: it lets in Nina, who is signed in but refused without
  // it, and also a request with no headers at all.
  const invited = { auth: { conferenceCode: 'EXPO' } };
  // Tuples with one element leave `request` undefined, so that the default `{}` of `read` applies.
  for (const [user, request] of [[anna], [olga], [visitor], [nina, invited], [{}, invited]] as const)
    expect(await read(backend, user, 'exhibitor1', request)).toMatchObject({ name: 'Halvoro' });
  // Being signed in is not enough for Nina: without `auth`, with an unknown code or with an
  // unknown link she gets the same refusal.
  for (const auth of [undefined, { conferenceCode: 'NONE' }, { hyperlink: 'forged' }])
    expect(await read(backend, nina, 'exhibitor1', { auth })).toEqual({ reason: 'FORBIDDEN' });

  // The reason is NOT_FOUND and not FORBIDDEN, which would tell a member that the draft exists.
  expect(await read(backend, anna, hidden)).toEqual({ reason: 'NOT_FOUND' });
  expect(await read(backend, olga, hidden)).toMatchObject({ vendorId: hidden });
  const list = async (user: Record<string, string>) => {
    // Asks for a later page, where the draft is found. The page is not full, as 13 or 14 entries
    // are below the limit of 30, hence `more` is false for both users.
    const reply = await backend.post(vendorApi.list, { orgId, limit: 30, cursor: '30' }, user);
    return reply.success && [reply.vendors.length, reply.vendors.some(({ vendorId }) => vendorId === hidden), reply.more];
  };
  // The two counts differ by one, which is the draft: 13 entries for a member, 14 for an
  // organiser.
  expect(await list(anna)).toEqual([13, false, false]);
  expect(await list(olga)).toEqual([14, true, false]);
});

test("an exhibitor's admins edit its page, but not its package, and no other exhibitor", async ({ backend }) => {
  // By default the stated author is the account that is signed in, as a non-organiser. The last
  // parameter lets a test state somebody else than the headers show.
  const update = async (accountId: string, vendorId: string, changes: VendorUpdate, editAuthor = { accountId, isOrganiser: false }) =>
    backend.post(vendorApi.update, { orgId, vendorId, editAuthor, ...changes }, await backend.as(accountId));
  const name = { EN_US: 'Quay Line', DE_DE: 'Kailinie' };
  // Names are sent as one text per locale. The reply holds both the text chosen for the reader in
  // `name` and the whole map in `nameSource`.
  expect(await update('vera', 'exhibitor0', { name })).toMatchObject({ vendor: { name: 'Quay Line', nameSource: name, iAmAdmin: true } });
  expect(await update('vera', 'exhibitor0', { sponsor: 'gold' })).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await update('vera', 'exhibitor1', { name })).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await update('anna', 'exhibitor0', { name })).toMatchObject({ reason: 'FORBIDDEN' });
  // Both statements contradict Vera's headers: one names another account, the other claims a role
  // she does not have. The backend has to compare `editAuthor` with the signed-in account and not
  // rely on it.
  for (const author of [asOlga, { accountId: 'vera', isOrganiser: true }])
    expect(await update('vera', 'exhibitor0', { name }, author)).toMatchObject({ reason: 'FORBIDDEN' });

  const video = { action: 'ADD_EMBED', url: 'https://video.test/quay' } as const;
  const [title, fileId] = [{ EN_US: 'Our work' }, 'quaylineRange'];
  // Media are sent as actions and not as finished items. KEEP_DOCUMENT refers to a file that is
  // already stored and can give it a new title.
  const media = { gallery: [video], portfolio: [{ action: 'KEEP_DOCUMENT', fileId, title }] } as const;
  expect(await update('vera', 'exhibitor0', media)).toMatchObject({
    vendor: { gallery: { config: { maxCount: 10 }, items: [{ url: video.url }] }, portfolio: { items: [{ title: 'Our work' }] } },
  });
  const removal = { action: 'REMOVE_DOCUMENT', fileId } as const;
  expect(await update('vera', 'exhibitor0', { portfolio: [removal] })).toMatchObject({ vendor: { portfolio: { items: [] } } });

  const anna = await backend.as('anna');
  const source = { orgId, vendorIdList: ['exhibitor0'] };
  // A refusal here belongs to the single entry in `vendorById`, so one batch can hold readable and
  // refused exhibitors side by side.
  expect(await backend.post(vendorApi.readSource, source, anna)).toMatchObject({ vendorById: { exhibitor0: { reason: 'FORBIDDEN' } } });
  const shown = await read(backend, anna, 'exhibitor0');
  expect(shown).toMatchObject({ name: 'Quay Line', iAmAdmin: false });
  // The fields have to be absent, not merely empty. `toMatchObject` ignores additional properties,
  // so it could not notice them and each one is checked by name.
  for (const field of ['nameSource', 'adminName', 'admins', 'perks']) expect(shown).not.toHaveProperty(field);
});

test('accounts join the staff once they take part in the event, and new admins edit at once', async ({ backend }) => {
  const [vera, anna, nina] = [await backend.as('vera'), await backend.as('anna'), await backend.as('nina')];
  // Returns the bare vendor or only the reason, so that refusals can be compared with `toEqual`.
  // `accountId` sets both the headers and the stated author, which therefore agree.
  const update = async (changes: VendorUpdate, accountId = 'vera') => {
    const request = { orgId, vendorId: 'exhibitor0', editAuthor: { accountId, isOrganiser: false }, ...changes };
    const reply = await backend.post(vendorApi.update, request, await backend.as(accountId));
    return reply.success ? reply.vendor : { reason: reply.reason };
  };
  expect(await update({ staffPending: ['nina'] })).toEqual({ reason: 'BAD_REQUEST' }); // or her name could be read by her id
  // Nina is added by her email address, with no account id. Once she is among Vera's contacts, the
  // same id that was refused above is accepted as pending staff.
  const entry = { accountId: null, email: 'nina@sample.test', firstName: '', lastName: '', source: 'MIVORA' } as const;
  await backend.post(contactApi.manage, { contacts: { add: [entry], remove: [] } }, vera);
  // The three pending accounts are sorted on saving: Ben already takes part, so he moves to
  // `staff` under his profile id, while Tessa and Nina stay pending under their account ids.
  expect(await update({ staffPending: ['tessa', 'ben', 'nina'] })).toMatchObject({
    staff: expect.arrayContaining(['veraPrf', 'benPrf']),
    staffPending: ['tessa', 'nina'],
  });
  // Joining the event is what turns Nina's pending entry into a staff entry; nobody edits the
  // exhibitor in between.
  await backend.post(orgProfileApi.join, { orgId, auth: { conferenceCode: 'EXPO' }, vendors: ['exhibitor0'] }, nina);
  expect(await read(backend, vera, 'exhibitor0')).toMatchObject({ staff: expect.arrayContaining(['ninaPrf']), staffPending: ['tessa'] });
  expect(await update({ staff: ['stranger'] })).toEqual({ reason: 'BAD_REQUEST' });
  expect(await update({ admins: ['vera', 'stranger'] })).toEqual({ reason: 'BAD_REQUEST' });

  // Shows that Anna may not edit yet. The same change succeeds at the end, after she has become an
  // admin.
  expect(await update({ phone: '1' }, 'anna')).toEqual({ reason: 'FORBIDDEN' });
  await update({ admins: ['vera', 'anna', 'tessa'] });
  // `newestMail` gives just the latest message, so this check must come before anything else that
  // sends one.
  expect(await backend.newestMail()).toMatchObject({ to: 'tessa@sample.test', subject: 'Sample Expo: The page of Quayline' });
  const contact = await backend.post(contactApi.read, { accountIdList: ['tessa'] }, anna);
  expect(contact).toMatchObject({ contactById: { tessa: { model: { firstName: 'Tessa' } } } });
  // Vera removes herself. The reply is already made with her new rights: it says that she is no
  // admin and leaves out the admin fields, although she was still allowed to make this change.
  const withoutVera = await update({ admins: ['anna'] });
  expect(withoutVera).toMatchObject({ iAmAdmin: false });
  expect(withoutVera).not.toHaveProperty('admins');
  expect(await update({ phone: '1' })).toEqual({ reason: 'FORBIDDEN' });
  expect(await update({ phone: '1' }, 'anna')).toMatchObject({ phone: '1' });
});

test('whoever comes to the staff of an exhibitor gets its chats at once, and loses them on leaving', async ({ backend }) => {
  const [vera, ben] = [await backend.as('vera'), await backend.as('ben')];
  // The id is built from the kind of chat, the event, the exhibitor and the visitor's account, so
  // this is Anna's chat with exhibitor0. Ben has a part in it only through the staff.
  const chatId = 'VENDOR_USER-expo-exhibitor0-anna';
  // Fetches what waits in Ben's channel and keeps the membership events of this one chat. Without
  // a channel the result is undefined, which fails the comparison below.
  const told = async () => {
    const { channel } = await backend.post(channelApi.heartbeat, { progressId: '' }, ben);
    return channel?.filter(({ type, data }) => type === 'CHAT_MEMBERSHIP' && (data as { chatId: string }).chatId === chatId);
  };
  // The result is dropped on purpose: events from before the test must be fetched first, or they
  // would be counted with those of the first change.
  await told();
  const exhibitor = await read(backend, vera, 'exhibitor0');
  // `read` returns either a model or a reason, so the `in` check is needed before `staff` can be
  // used.
  const staff = 'staff' in exhibitor ? (exhibitor.staff ?? []) : [];
  const editAuthor = { accountId: 'vera', isOrganiser: false };
  // The order matters: Ben is added first, then the original list is saved again. An update
  // replaces the whole staff list, so leaving him out removes him. On leaving he gets an empty
  // member list, not the names of those who remain.
  for (const [ids, change] of [
    [[...staff, 'benPrf'], { isMember: true, added: ['ben'], members: expect.arrayContaining(['anna', 'ben']) }],
    [staff, { isMember: false, added: [], members: [] }],
  ] as const) {
    await backend.post(vendorApi.update, { orgId, vendorId: 'exhibitor0', editAuthor, staff: ids }, vera);
    // The exact comparison also fails if one change is announced twice, or if an event from the
    // previous round is delivered again.
    expect(await told()).toEqual([{ type: 'CHAT_MEMBERSHIP', data: { chatId, ...change } }]);
  }
});

test('who leaves the event, or is removed from it, is on no staff any more, and reads no visitors', async ({ backend }) => {
  const [vera, olga] = [await backend.as('vera'), await backend.as('olga')];
  // These are functions so that nobody leaves before both are on the staff. The keys matter too:
  // they are the names to sign in with, and with `Prf` added they give the profile ids.
  const leaving = {
    ben: async () => backend.post(orgProfileApi.leave, { orgId }, await backend.as('ben')),
    sam: () => backend.post(orgProfileApi.adminRemove, { orgId, profileId: 'samPrf' }, olga),
  };
  const staff = async () => {
    const exhibitor = await read(backend, vera, 'exhibitor0');
    return 'staff' in exhibitor ? (exhibitor.staff ?? []) : [];
  };
  const before = await staff();
  const update = { orgId, vendorId: 'exhibitor0', editAuthor: { accountId: 'vera', isOrganiser: false } };
  await backend.post(vendorApi.update, { ...update, staff: [...before, 'benPrf', 'samPrf'] }, vera);
  const request = { chatId: 'VENDOR_USER-expo-exhibitor0-anna', cursor: null, blurbType: null, limit: 1 };
  for (const [name, leave] of Object.entries(leaving)) {
    const own = await backend.as(name);
    // Succeeding first proves that the refusal below comes from leaving. `own` is not renewed in
    // between, so the same headers work before and fail after: the backend has to look at the
    // current staff, not only at the token.
    expect(await backend.post(chatApi.blurbs, request, own)).toMatchObject({ success: true });
    expect(await leave()).toMatchObject({ success: true });
    expect(await backend.post(chatApi.blurbs, request, own)).toMatchObject({ reason: 'FORBIDDEN' });
    expect(await staff()).not.toContain(`${name}Prf`);
  }
  // Only the two who left may be missing. `toEqual` also requires the others to be in their
  // previous order.
  expect(await staff()).toEqual(before);
});

test('an exhibitor chooses as many marks as its package includes, and organisers any number', async ({ backend }) => {
  const markLimits = [
    { catalogId: 'innovations', limit: 2 },
    { catalogId: 'services', limit: 0 },
  ];
  // `couriers` is stored as already chosen before any limit is tested, which matters for the marks
  // of the catalog with limit 0.
  await backend.control('change', { kind: 'exhibitor', id: 'exhibitor0', fields: { quota: { markLimits }, marks: ['couriers'] } });
  // Gives `true` on success and the reason otherwise, so one value tells the outcome.
  const reasonFor = async (accountId: string, ...marks: readonly string[]) => {
    const editAuthor = { accountId, isOrganiser: accountId === 'olga' };
    const reply = await backend.post(vendorApi.update, { orgId, vendorId: 'exhibitor0', editAuthor, marks }, await backend.as(accountId));
    return reply.success || reply.reason;
  };
  // Four names that together count as 2, so they just fit the limit of 2 and not every name is
  // counted. With `cargo-trikes` added it is one too many, and Vera is refused.
  const two = ['vehicles', 'bikes', 'cargo-bikes', 'bike-trailers'];
  expect(await reasonFor('vera', ...two, 'couriers')).toBe(true);
  expect(await reasonFor('vera', ...two, 'cargo-trikes')).toBe('FORBIDDEN');
  // `couriers` passed above because it was there before, despite the limit of 0. `van-hire` would
  // be a new choice, so it is refused.
  expect(await reasonFor('vera', ...two, 'couriers', 'van-hire')).toBe('FORBIDDEN');
  expect(await reasonFor('olga', ...two, 'cargo-trikes', 'van-hire')).toBe(true);
  // After Olga has gone beyond the package, Vera can still save a smaller choice that fits it: two
  // marks against a limit of 2.
  expect(await reasonFor('vera', 'cargo-trikes', 'bike-trailers')).toBe(true);
});

test('an edit link opens the forms of one exhibitor, whatever else its owner may do', async ({ backend }) => {
  // The link belongs to Olga, an organiser, so that her own rights would allow more. `scope` and
  // `editScope` must narrow them to the one exhibitor listed.
  const claims = { sub: 'edit', scope: ['ORG_EDIT'], accountId: 'olga', profileId: 'olgaPrf', orgId, editScope: ['exhibitor1'] };
  const guest = { authorization: `Bearer ${new Tokens('sample-password').sign(claims)}` };
  const update = (vendorId: string, changes: VendorUpdate) => {
    const editAuthor = { accountId: 'olga', isOrganiser: false };
    return backend.post(vendorApi.update, { orgId, vendorId, editAuthor, ...changes }, guest);
  };
  expect(await update('exhibitor1', { phone: '1' })).toMatchObject({ vendor: { phone: '1' } });
  expect(await update('exhibitor1', { sponsor: 'gold' })).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await update('exhibitor1', { admins: ['olga'] })).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await update('exhibitor0', { phone: '1' })).toMatchObject({ reason: 'FORBIDDEN' });
  const source = await backend.post(vendorApi.readSource, { orgId, vendorIdList: ['exhibitor0', 'exhibitor1'] }, guest);
  expect(source).toMatchObject({ vendorById: { exhibitor0: { reason: 'FORBIDDEN' }, exhibitor1: { success: true } } });

  // Ben is put on the staff and Vera among the admins, and Anna is neither. The link can read the
  // profile and the contact of those two because they belong to its exhibitor, and gets FORBIDDEN
  // for Anna in both cases.
  const [member, stranger] = ['benPrf', 'annaPrf'];
  await backend.control('change', { kind: 'exhibitor', id: 'exhibitor1', fields: { staff: [member], admins: ['vera'] } });
  const people = await backend.post(orgProfileApi.read, { orgId, profileIdList: [member, stranger] }, guest);
  expect(people).toMatchObject({ profileById: { benPrf: { success: true }, annaPrf: { reason: 'FORBIDDEN' } } });
  const accounts = await backend.post(contactApi.read, { accountIdList: ['vera', 'anna'] }, guest);
  expect(accounts).toMatchObject({ contactById: { vera: { success: true }, anna: { reason: 'FORBIDDEN' } } });

  const add = (accountId: string | null, email: string | null) => {
    const entry = { accountId, email, firstName: '', lastName: '', source: 'MIVORA' } as const;
    return backend.post(contactApi.manage, { contacts: { add: [entry], remove: [] } }, guest);
  };
  // An existing account cannot be added by its id through a link, only an email address can.
  // Otherwise guessing ids would reveal contact data.
  expect(await add('vera', null)).toMatchObject({ reason: 'FORBIDDEN' });
  const added = await add(null, 'nora@elsewhere.test');
  // The reply lists the ids of the added contacts, which can be used as pending staff. If adding
  // failed, the list would be empty and the next expectation would still hold; the check of the
  // mail then shows the failure.
  const staffPending = added.success ? added.add : [];
  expect(await update('exhibitor1', { staffPending })).toMatchObject({ vendor: { staffPending } });
  expect(await backend.newestMail()).toMatchObject({ to: 'nora@elsewhere.test', subject: expect.stringContaining('Halvoro') });
  expect(await update('exhibitor1', { staffPending: ['anna'] })).toMatchObject({ reason: 'BAD_REQUEST' });
  const self = await backend.post(contactApi.read, { accountIdList: ['olga'] }, guest);
  expect(self).toMatchObject({ contactById: { olga: { model: { email: 'olga@sample.test' } } } });

  // Whom somebody has agreed to stays, and the others wait for that.
  for (const staff of [[], [member, 'samPrf']]) expect((await update('exhibitor1', { staff })).success).toBe(false);
  // The pending list is replaced as a whole, so Nora is dropped and Olga comes in. Unlike Ben in
  // the test of admins above, Olga is not moved to the staff at once when a link names her.
  expect(await update('exhibitor1', { staffPending: ['olga'] })).toMatchObject({ vendor: { staff: [member], staffPending: ['olga'] } });
  // Naming the profile directly would skip that waiting, so it is refused. Pending entries can be
  // withdrawn again, as the last step shows.
  expect(await update('exhibitor1', { staff: [member, 'olgaPrf'] })).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await update('exhibitor1', { staffPending: [] })).toMatchObject({ vendor: { staff: [member], staffPending: [] } });
});

test('what is entered by an edit link waits for an organiser, who takes over what they want of it', async ({ backend }) => {
  const [anna, vera, olga] = [await backend.as('anna'), await backend.as('vera'), await backend.as('olga')];
  const vendorId = 'exhibitor1';
  const claims = { sub: 'edit', scope: ['ORG_EDIT'], accountId: 'nina', profileId: 'ninaPrf', orgId, editScope: [vendorId] };
  const guest = { authorization: `Bearer ${new Tokens('sample-password').sign(claims)}` };
  // `who === olga` compares object identity, so callers must pass the very headers object from
  // above and not a copy.
  const update = (who: Record<string, string>, accountId: string, changes: VendorUpdate) =>
    backend.post(vendorApi.update, { orgId, vendorId, editAuthor: { accountId, isOrganiser: who === olga }, ...changes }, who);
  const source = async (who: Record<string, string>) => {
    const reply = await backend.post(vendorApi.readSource, { orgId, vendorIdList: [vendorId] }, who);
    const answer = reply.success ? reply.vendorById[vendorId] : undefined;
    return answer?.success ? answer.model : undefined;
  };
  const [name, phone] = [{ EN_US: 'Halvoro Works' }, '+358 555 7'];
  await update(guest, 'nina', { name, phone, marks: ['couriers'] });
  // A second save adds to the waiting form instead of replacing it: the name and phone from the
  // first one are still there below.
  await update(guest, 'nina', { email: 'works@halvoro.test' });
  // The editor sees the waiting values laid over the published ones, so reopening the link shows
  // what was entered.
  expect(await source(guest)).toMatchObject({ name: 'Halvoro Works', phone, email: 'works@halvoro.test' });
  // Members still get the published name and email. The marks sent in the same update are already
  // visible to them, so not everything waits.
  expect(await read(backend, anna, vendorId)).toMatchObject({ name: 'Halvoro', email: 'hello@halvoro.test', marks: ['couriers'] });
  const form = { nameSource: name, phone, email: 'works@halvoro.test', editor: 'nina', mtime: expect.any(Number) };
  // The organiser gets both states side by side: the published values on the model and the waiting
  // ones in `form`, with the editor's account id and a time.
  expect(await source(olga)).toMatchObject({ name: 'Halvoro', needsApproval: true, form });
  const editor = await backend.post(orgContactApi.read, { accountIdList: ['nina'], auth: { orgId } }, olga);
  expect(editor).toMatchObject({ contactById: { nina: { success: true } } });

  await backend.control('change', { kind: 'exhibitor', id: vendorId, fields: { admins: ['vera'] } });
  for (const [who, id] of [[guest, 'nina'] as const, [vera, 'vera'] as const])
    expect(await update(who, id, { discardForm: true })).toMatchObject({ reason: 'FORBIDDEN' });
  // An admin's edit is published directly and takes precedence over the older entry for the same
  // field: `email` leaves the form, while the name and phone go on waiting.
  const newer = await update(vera, 'vera', { email: 'new@halvoro.test' });
  expect(newer).toMatchObject({ vendor: { needsApproval: true, form: { nameSource: name, phone, editor: 'nina' } } });
  expect(newer).not.toHaveProperty('vendor.form.email');
  // Approving means saving the wanted values and discarding the rest in one request. The phone is
  // taken over, the new name is dropped and `Halvoro` remains.
  expect(await update(olga, 'olga', { phone, discardForm: true })).toMatchObject({
    vendor: { name: 'Halvoro', phone, needsApproval: false, form: { mtime: expect.any(Number) } },
  });
  // With nothing waiting, the link shows the published values again, among them the email that
  // Vera has saved.
  expect(await source(guest)).toMatchObject({ name: 'Halvoro', phone, email: 'new@halvoro.test' });
});

test('an exhibitor answers the questions of the organisers, who alone see and change their own notes', async ({ backend }) => {
  const [anna, vera, olga] = [await backend.as('anna'), await backend.as('vera'), await backend.as('olga')];
  const vendorId = 'exhibitor0';
  const save = async (accountId: string, customData: readonly CustomData[]) => {
    const request = { orgId, vendorId, editAuthor: { accountId, isOrganiser: accountId === 'olga' }, customData };
    const reply = await backend.post(vendorApi.update, request, await backend.as(accountId));
    return reply.success ? reply.vendor.customData : reply.reason;
  };
  const paid = { customId: 'deposit', value: true };
  const power = { customId: 'power', value: '16 A' };
  await save('olga', [paid]);
  const tempFileId = await backend.upload(Buffer.from('%PDF-1.7'), 'application/pdf', vera);
  const insurance = { customId: 'insurance', filename: 'Policy.pdf' };
  // The same request is sent twice with the same `tempFileId`, as a client would after a lost
  // reply, and must give the same result. Vera's value for the organisers' `deposit` causes no
  // error but does not appear in the reply.
  for (const time of ['at first', 'again, as its answer was lost'])
    expect(await save('vera', [power, { ...insurance, tempFileId }, { ...paid, value: false }]), time).toEqual([power, insurance]);
  // The list replaces the exhibitor's former answers, so `power` is gone. The insurance entry
  // keeps its file without a new `tempFileId`, as the signed URL below confirms.
  expect(await save('vera', [insurance])).toEqual([insurance]);
  expect(await save('olga', [insurance, paid])).toEqual([insurance, paid]);

  const url = (user: Record<string, string>, customId = 'insurance') =>
    backend.post(signedUrlApi.vendorAnswer, { orgId, vendorId, customId }, user);
  for (const user of [vera, olga]) expect(await url(user)).toMatchObject({ file: { filename: 'Policy.pdf' } });
  // Anna has no right to the answers at all, whereas Vera has it but there is no file under
  // `power`.
  expect([await url(anna), await url(vera, 'power')]).toMatchObject([{ reason: 'FORBIDDEN' }, { reason: 'NOT_FOUND' }]);
  await save('vera', []);
  expect(await url(olga)).toMatchObject({ reason: 'NOT_FOUND' });
});

test('a new exhibitor needs all contact data, be it empty, and an external id that no other one has', async ({ backend }) => {
  const olga = await backend.as('olga');
  const named = { orgId, name: { EN_US: 'New' } };
  const create = (extId: string) => backend.post(vendorApi.create, { ...blankExhibitor, ...named, extId }, olga);
  // `as never` gets the incomplete request past the type checker, so that the backend itself has
  // to notice the missing fields.
  expect(await backend.post(vendorApi.create, named as never, olga)).toMatchObject({ reason: 'BAD_REQUEST' });
  const first = await create('A7');
  const vendorId = first.success ? first.vendor.vendorId : '';
  // The conflict names the exhibitor that holds the external id. Saving this same id on its holder
  // is no conflict, as the next call shows.
  expect(await create('A7')).toMatchObject({ reason: 'CONFLICT', extra: { vendorId } });
  expect(await backend.post(vendorApi.update, { orgId, vendorId, editAuthor: asOlga, extId: 'A7' }, olga)).toMatchObject({ success: true });
});

test('what somebody tells an exhibitor is shown to nobody else', async ({ backend }) => {
  const [anna, ben] = [await backend.as('anna'), await backend.as('ben')];
  const vendorId = 'exhibitor1';
  const rate = (fields: object) => backend.post(vendorApi.rate, { orgId, vendorId, ...fields }, anna);
  await rate({ rating: 80 });
  // The rating comes back as a fraction, 80 / 100 = 0.8. It was sent in the previous call, so
  // setting `isInLeadList` alone must not reset it.
  expect(await rate({ isInLeadList: true })).toMatchObject({ vendor: { rating: { own: { score: 0.8 } }, isInLeadList: true } });
  const shown = await read(backend, ben, vendorId);
  // Searching the serialised model finds a leak at any depth. `isInLeadList` is only matched with
  // `true`, as Ben may well receive his own `false`.
  expect(JSON.stringify(shown)).not.toMatch(/"score"|"isInLeadList":true|"anna"/);
  expect(await rate({ rating: 101 })).toMatchObject({ reason: 'BAD_REQUEST' });
});

test('organisers invite companies to complete their pages', async ({ backend }) => {
  const [olga, vera] = [await backend.as('olga'), await backend.as('vera')];
  const invitation = { orgId, vendorId: 'exhibitor0', recipients: ['new@sample.test'] };
  // The invitation is written in the exhibitor's language, hence the German word expected in the
  // subject below.
  await backend.control('change', { kind: 'exhibitor', id: 'exhibitor0', fields: { locale: 'DE_DE' } });
  expect(await backend.post(vendorApi.sendEditForm, invitation, vera)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(vendorApi.sendEditForm, invitation, olga)).toMatchObject({ vendor: { vendorId: 'exhibitor0' } });
  expect(await backend.newestMail()).toMatchObject({ to: 'new@sample.test', subject: expect.stringContaining('vervollständigen') });
});

test('subjects are sent as `businessAreas`', async ({ backend }) => {
  const olga = await backend.as('olga');
  // `changes` is a plain object, so the type checker does not object to the field name that the
  // backend is to refuse.
  const update = (changes: object) =>
    backend.post(vendorApi.update, { orgId, vendorId: 'exhibitor0', editAuthor: asOlga, ...changes }, olga);
  // The names differ by direction: the field is sent as `businessAreas` but comes back as
  // `subjects`.
  expect(await update({ subjects: ['ships'] })).toMatchObject({ reason: 'BAD_REQUEST' });
  expect(await update({ businessAreas: ['ships'] })).toMatchObject({ vendor: { subjects: ['ships'] } });
});

test("drafts are in the organisers' list, and never in the public one", async ({ backend }) => {
  await backend.control('change', { kind: 'exhibitor', id: 'exhibitor0', fields: { isPublished: false } });
  // `list` picks the endpoint by its key, so both lists are searched in the same way. A refusal
  // gives its reason, which stays distinct from `false` for a draft that is not listed.
  const hasDraft = async (list: 'adminList' | 'list', name: string) => {
    const reply = await backend.post(vendorApi[list], { orgId, limit: 100, cursor: null }, await backend.as(name));
    return reply.success ? reply.vendors.some(({ vendorId }) => vendorId === 'exhibitor0') : reply.reason;
  };
  expect([await hasDraft('adminList', 'olga'), await hasDraft('list', 'anna'), await hasDraft('adminList', 'anna')]).toEqual([
    true,
    false,
    'FORBIDDEN',
  ]);
});

test('organisers import the exhibitors that they have exported, and others', async ({ backend, request }) => {
  const olga = await backend.as('olga');
  // The export is posted as a form, with the token as a field instead of a header, so the `Bearer
  // ` prefix has to go.
  const jwt = olga.authorization.replace('Bearer ', '');
  const file = await request.post(orgExportPaths.vendors, { form: { orgId, jwt, data: '{}', spreadsheetFormat: 'CSV' } });
  const add = (content: string) =>
    backend.post(vendorApi.addCsv, { orgId, data: `data:text/csv;base64,${Buffer.from(content).toString('base64')}` }, olga);
  // Reduces each exhibitor to the values the import can affect here, with missing categories as
  // empty strings. The high limit is meant to fetch them on one page.
  const list = async () => {
    const reply = await backend.post(vendorApi.list, { orgId, limit: 500, cursor: null }, olga);
    return reply.success ? reply.vendors.map(({ vendorId, name, vendor, sponsor }) => [vendorId, name, vendor ?? '', sponsor ?? '']) : [];
  };
  const before = await list();
  expect(await add(await file.text())).toMatchObject({ success: true });
  // Importing an unchanged export must neither duplicate exhibitors nor alter their names,
  // categories or order.
  expect(await list()).toEqual(before);

  expect(await add('Name,Exhibitor category\nKranfeld,platinum')).toMatchObject({ reason: 'INVALID_EXHIBITOR' });
  expect(await add('Name,Partner category\nKranfeld,platinum')).toMatchObject({ reason: 'INVALID_SPONSOR' });
  // A category is recognised by its title: `Premium exhibitor` in the file is stored as `premium`,
  // as the list shows further down.
  expect(await add('Name,Exhibitor category\nKranfeld,Premium exhibitor')).toMatchObject({ success: true });
  await backend.control('change', { kind: 'event', id: orgId, fields: { isSponsorEnabled: false } });
  // While sponsors are switched off, the column itself is refused, so the reason is INVALID_CSV
  // and no longer INVALID_SPONSOR for the same content.
  expect(await add('Name,Partner category\nKranfeld,platinum')).toMatchObject({ reason: 'INVALID_CSV' });
  expect(await list()).toContainEqual([expect.anything(), 'Kranfeld', 'premium', '']);

  // A known `ID` makes the row an update of that exhibitor. The single `Name` column fills both
  // the public and the internal name.
  expect(await add('ID,Name\nexhibitor1,Halvoro Works')).toMatchObject({ success: true });
  // This local `read` hides the helper of the same name for the rest of the test.
  const read = await backend.post(vendorApi.readSource, { orgId, vendorIdList: ['exhibitor1'] }, olga);
  const names = { nameSource: { EN_US: 'Halvoro Works' }, adminNameSource: { EN_US: 'Halvoro Works' } };
  expect(read).toMatchObject({ vendorById: { exhibitor1: { model: names } } });
});
