/*
 * Plays through how people enter an event: by code, by invitation, by a speaker's form or because
 * they already belong to it. Most tests first read the form through `prefill`, then send answers
 * through `join`, and check the result with the eyes of another user, often the organiser olga or
 * the exhibitor admin vera. Links are taken from the newest mail, so the order of calls matters
 * wherever one is read. Account ids such as `nina` and profile ids such as `ninaPrf` belong to the
 * same person and are used where the respective API asks for them.
 */
import { accountApi } from '../../../src/repositories/account/account.api';
import { botApi } from '../../../src/repositories/bot/bot.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { contactApi } from '../../../src/repositories/contact/contact.api';
import { authApi } from '../../../src/core/session/auth.api';
import { newSpeaker } from '../../../src/repositories/org-profile/new-speaker';
import { type JoinDetails, orgProfileApi, speakerFormInvitation } from '../../../src/repositories/org-profile/org-profile.api';
import { enrollmentApi } from '../../../src/repositories/enrollment/enrollment.api';
import { inviteApi } from '../../../src/repositories/invite/invite.api';
import { lectureApi } from '../../../src/repositories/lecture/lecture.api';
import { profileApi } from '../../../src/repositories/org-profile/profile.api';
import { vendorApi, type VendorUpdate } from '../../../src/repositories/vendor/vendor.api';
import { searchApi } from '../../../src/repositories/search/search.api';
import { expect, test } from '../../fixtures';
import { invite } from '../invitations/invitations.testing';

const orgId = 'expo';
const auth = { conferenceCode: 'EXPO' };

test('users say who they are when they join, but give themselves no rights', async ({ backend }) => {
  const nina = await backend.as('nina');
  const anna = await backend.as('anna');
  // anna is a participant already, so an empty `auth` lets her in, while the caller without a
  // login just below is refused.
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth: {} }, anna)).toMatchObject({
    profile: { firstName: 'Anna' },
    constraint: { isExisting: true, course: 'HYBRID' },
  });
  expect(await backend.post(orgProfileApi.prefillLink, { orgId, auth: {} })).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth }, nina)).toMatchObject({
    profile: { firstName: 'Nina', isFirstRun: true },
    constraint: { isExisting: false },
    speakers: [],
    vendors: { isSelfSelect: true, suggestions: [], current: [] },
  });
  // vera is an admin of exhibitor0, so it shows up as her current company without her having named
  // it.
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth: {} }, await backend.as('vera'))).toMatchObject({
    vendors: { isSelfSelect: true, current: ['exhibitor0'] },
  });

  const details = { bio: { EN_US: 'Likes trams' }, keywords: ['routing'], writein: { 'own-offer': 'Trams' }, isLocal: true };
  // None of these is a field that people set themselves. `join` drops them silently instead of
  // refusing, and the reply still carries nina's own profile id.
  const rights = { isVip: true, isSpeaker: true, note: 'Let me in', profileId: 'annaPrf' };
  const joined = await backend.post(orgProfileApi.join, { orgId, auth, category: 'town', ...details, ...rights }, nina);
  const profile = {
    profileId: 'ninaPrf',
    bio: 'Likes trams',
    keywords: ['routing'],
    writein: { 'own-offer': 'Trams' },
    category: 'town',
    isFirstRun: false,
  };
  expect(joined).toMatchObject({ profile });
  expect(joined).toMatchObject({ profile: expect.not.objectContaining({ isVip: true }) });
  expect(joined).toMatchObject({ profile: expect.not.objectContaining({ isSpeaker: true }) });

  const change = (category: string) => backend.post(orgProfileApi.join, { orgId, auth, category }, nina);
  expect(await change('research')).toMatchObject({ profile: { category: 'research' } });
  // Replaces the event's form by one without `allowChange`. The next join succeeds all the same,
  // but keeps the category `research`.
  await backend.control('change', { kind: 'event', id: orgId, fields: { onboardForm: [{ kind: 'OnboardFormCategory' }] } });
  expect(await change('town')).toMatchObject({ profile: { category: 'research' } });

  expect(await backend.post(orgProfileApi.leave, { orgId }, nina)).toMatchObject({ success: true });
  expect(await backend.post(orgProfileApi.leave, { orgId }, nina)).toMatchObject({ reason: 'NOT_FOUND' });
});

test('the last organiser of an event cannot leave it', async ({ backend }) => {
  const [agnes, olga] = [await backend.as('agnes'), await backend.as('olga')];
  const setAdmins = (admins: readonly string[]) => backend.control('change', { kind: 'event', id: orgId, fields: { admins } });
  // Both need a profile in the event first, since leaving means removing one.
  for (const it of [agnes, olga]) await backend.post(orgProfileApi.join, { orgId, auth }, it);
  await setAdmins(['agnes', 'olga']);
  expect(await backend.post(orgProfileApi.leave, { orgId }, agnes)).toMatchObject({ success: true });
  // agnes has left, so olga is the only organiser now.
  expect(await backend.post(orgProfileApi.leave, { orgId }, olga)).toMatchObject({ reason: 'FORBIDDEN' });
  // agnes is named as an organiser again without having joined again, and that is enough to let
  // olga go.
  await setAdmins(['agnes', 'olga']);
  expect(await backend.post(orgProfileApi.leave, { orgId }, olga)).toMatchObject({ success: true });
});

test('a join is refused whose answers the event does not offer', async ({ backend }) => {
  const nina = await backend.as('nina');
  // Each entry is sent on its own and has to be refused by itself. The exhibitor fails because it
  // is not among those that nina can name, and the speaker because nina does not bear that name.
  const wrong: readonly JoinDetails[] = [
    { category: 'press' },
    { keywords: ['chess'] },
    { keywords: ['routing', 'data', 'kerb', 'night'] },
    { keywords: ['routing', 'data', 'kerb'], writein: { 'own-offer': 'Trams' } },
    { writein: { hobby: 'Trams' } },
    { writein: { 'own-offer': 'Trams, buses, ferries and everything else' } },
    { visit: [[1999, 'JAN', 1]] },
    { vendors: ['exhibitor1'] },
    { enroll: ['session0'] },
    { geo: { regions: ['moon'] } },
    { requestSpeakerId: 'person52Prf' },
  ];
  for (const details of wrong) {
    const refused = await backend.post(orgProfileApi.join, { orgId, auth, ...details }, nina);
    // The details are compared with themselves only so that a failure shows which entry caused it.
    expect([details, refused]).toMatchObject([details, { reason: 'BAD_REQUEST' }]);
  }
  // After all these refusals there is still no profile, so none of the calls stored a part of its
  // answers.
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth }, nina)).toMatchObject({ constraint: { isExisting: false } });
});

test('people get seats in the meetings that they choose as they join', async ({ backend }) => {
  const ben = await backend.as('ben');
  // The seat is requested within the join itself; no separate enrolment call follows, and the
  // attendee list must contain ben anyway.
  const joined = await backend.post(orgProfileApi.join, { orgId: 'summit', auth: {}, enroll: ['summit4'], isLocal: true }, ben);
  expect(joined).toMatchObject({ profile: { profileId: 'benPrf' } });
  const attendees = await backend.post(enrollmentApi.list, { orgId: 'summit', eventId: 'summit4', cursor: null, limit: 100 }, ben);
  expect(attendees).toMatchObject({ enrollment: { enrolled: expect.arrayContaining([expect.objectContaining({ profileId: 'benPrf' })]) } });
});

test('a speaker who gets the form by e-mail signs up with it, and goes on with the profile that the organisers have begun', async ({
  backend,
}) => {
  const olga = await backend.as('olga');
  const speaker = { firstName: 'Ada', lastName: 'Weaver', email: 'Ada@sample.test', bio: { EN_US: 'Weaves' } };
  const created = await backend.post(orgProfileApi.create, newSpeaker(orgId, speaker), olga);
  const profileId = created.success ? created.profile.profileId : '';
  // The speaker that the organisers entered is put on a session, so that the end of the test can
  // show who stands there after the join.
  const stage = { orgId, eventId: 'session0', speakers: [profileId] };
  expect(await backend.post(lectureApi.update, stage, olga)).toMatchObject({ success: true });
  await backend.post(orgProfileApi.sendForm, { orgId, profileId, customEmailId: speakerFormInvitation }, olga);

  // The link's token is what follows `/action/` in the address.
  const hyperlink = (await backend.newestMail()).link!.split('/action/')[1]!;
  const client = { locale: 'EN_US', timezone: 'Europe/Berlin' };
  const registered = await backend.post(authApi.registerHyperlink, { hyperlink, ...client });
  const ada = { authorization: `Bearer ${registered.success && registered.jwt}` };
  // The names come from the organisers' speaker record, yet `isExisting` is false: that record is
  // not a profile of Ada's own until she joins.
  const known = { profile: { firstName: 'Ada', lastName: 'Weaver', isSpeaker: true }, constraint: { isExisting: false } };
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth: {} }, ada)).toMatchObject(known);
  // Ada has not joined yet, and `auth` lets her search the exhibitors that can be named while she
  // fills in the form. With a limit of 1, exactly one result must come back.
  const employers = { orgId, auth: { orgId }, isSelfSelect: true, limit: 1, cursor: null };
  expect(await backend.post(searchApi.vendorQuery, employers, ada)).toMatchObject({ vendors: [{}] });
  const joined = await backend.post(orgProfileApi.join, { orgId, auth: {}, keywords: ['routing'] }, ada);
  // The bio was not part of the answers, so it can only come from the organisers' record.
  expect(joined).toMatchObject({ profile: { lastName: 'Weaver', bio: 'Weaves', isSpeaker: true, isPhony: false } });

  const own = joined.success ? joined.profile.profileId : '';
  // Two ids are read: the record that was entered is gone, and Ada's own has taken its place, also
  // on the session below.
  const read = { orgId, profileIdList: [profileId, own] };
  expect(await backend.post(orgProfileApi.readSource, read, olga)).toMatchObject({
    profileById: { [profileId]: { reason: 'NOT_FOUND' }, [own]: { success: true } },
  });
  const session = await backend.post(lectureApi.read, { eventIdList: ['session0'], source: true }, olga);
  expect(session).toMatchObject({ eventById: { session0: { model: { speakers: [own] } } } });
});

test('whoever says to be a speaker becomes it once the organisers have entered their address, whatever their name is', async ({
  backend,
}) => {
  const nina = await backend.as('nina');
  // nina takes the name of an entered speaker. Only that makes person52Prf appear in her form, and
  // makes the profile readable to her, while person50Prf stays closed.
  await backend.post(accountApi.update, { firstName: 'Hana', lastName: 'Sorimachi' }, nina);
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth }, nina)).toMatchObject({ speakers: ['person52Prf'] });
  expect(await backend.post(orgProfileApi.read, { orgId, profileIdList: ['person52Prf', 'person50Prf'] }, nina)).toMatchObject({
    profileById: { person52Prf: { success: true }, person50Prf: { reason: 'FORBIDDEN' } },
  });
  // Claiming a speaker gives no speaker rights; it only sends a question to the organisers. The
  // empty bio is deliberate, as the speaker's own text has to fill it later.
  const said = { requestSpeakerId: 'person52Prf', bio: {}, keywords: ['routing'] };
  expect(await backend.post(orgProfileApi.join, { orgId, auth, ...said }, nina)).toMatchObject({
    profile: expect.not.objectContaining({ isSpeaker: true }),
  });
  // A speaker who has been claimed is not offered again. nina belongs to the event by now, so she
  // needs no code any more.
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth: {} }, nina)).toMatchObject({ speakers: [] });
  const asked = { to: 'agnes@sample.test', text: expect.stringMatching(/nina@sample.test .* Hana Sorimachi/) };
  expect(await backend.newestMail()).toMatchObject(asked);

  const [olga, eventId] = [await backend.as('olga'), 'session0'];
  // The session still names the entered record, which the last check expects to be replaced by
  // nina's.
  await backend.post(lectureApi.update, { orgId, eventId, speakers: ['person52Prf'] }, olga);
  // Entering nina's address is the organisers' answer to her claim, and this update merges the two
  // profiles.
  const address = { orgId, profileId: 'person52Prf', email: 'nina@sample.test' };
  expect(await backend.post(orgProfileApi.update, address, olga)).toMatchObject({ success: true });
  // The keywords are nina's own answer, while the bio, which she left empty, comes from the
  // speaker record; the pattern just asks for some text.
  expect(await backend.post(orgProfileApi.read, { orgId, profileIdList: ['ninaPrf'] }, olga)).toMatchObject({
    profileById: { ninaPrf: { model: { isSpeaker: true, isPhony: false, keywords: ['routing'], bio: expect.stringMatching(/./) } } },
  });
  const session = await backend.post(lectureApi.read, { eventIdList: [eventId], source: true }, olga);
  expect(session).toMatchObject({ eventById: { [eventId]: { model: { speakers: ['ninaPrf'] } } } });
});

test('who names an exhibitor as their company is on its staff, and reads its chats, once the exhibitor agrees', async ({ backend }) => {
  const [nina, vera] = [await backend.as('nina'), await backend.as('vera')];
  const vendorId = 'exhibitor0';
  // Called without arguments it sends an empty list, which withdraws every company named before.
  const name = (...vendors: readonly string[]) => backend.post(orgProfileApi.join, { orgId, auth, vendors }, nina);
  const answer = (changes: VendorUpdate) =>
    backend.post(vendorApi.update, { orgId, vendorId, editAuthor: { accountId: 'vera', isOrganiser: false }, ...changes }, vera);
  // Sums up where nina stands: on the staff, pending, and able to read a chat that anna has with
  // the exhibitor. Values that are false or missing are filtered out, so [] means no tie at all.
  const standing = async () => {
    const page = await backend.post(vendorApi.read, { orgId, vendorIdList: [vendorId] }, vera);
    const chat = { chatId: `VENDOR_USER-${orgId}-${vendorId}-anna`, cursor: null, blurbType: null, limit: 1 };
    const reading = await backend.post(chatApi.blurbs, chat, nina);
    const { staff, staffPending } = (page.success && page.vendorById[vendorId]?.success && page.vendorById[vendorId].model) || {};
    return [staff?.includes('ninaPrf') && 'staff', staffPending?.includes('nina') && 'pending', reading.success && 'reads'].filter(Boolean);
  };
  await name(vendorId);
  expect(await backend.newestMail()).toMatchObject({ to: 'vera@sample.test', text: expect.stringMatching(/nina@sample.test.* Quayline/) });
  // Neither naming the exhibitor again nor a change by vera that leaves the staff alone may count
  // as an agreement.
  await name(vendorId);
  await answer({ phone: '1' });
  expect(await standing()).toEqual(['pending']);
  await name();
  expect(await standing()).toEqual([]);
  await name(vendorId);
  // Leaving the event and coming back starts over: nina is pending again, not on the staff.
  await backend.post(orgProfileApi.leave, { orgId }, nina);
  await name(vendorId);
  expect(await standing()).toEqual(['pending']);
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth }, nina)).toMatchObject({ vendors: { current: [vendorId] } });

  // Also admins who do not take part in the event see who that is.
  await backend.post(orgProfileApi.leave, { orgId }, vera);
  // vera has left the event, but she has to decide about nina and so can still see her. anna, who
  // has nothing to do with the staff, stays hidden from her.
  const found = await backend.post(orgProfileApi.read, { orgId, profileIdList: ['ninaPrf', 'annaPrf'] }, vera);
  expect(found).toMatchObject({ profileById: { ninaPrf: { success: true }, annaPrf: { success: false } } });
  expect(await backend.post(profileApi.readByAccount, { accountIdList: ['nina'] }, vera)).toMatchObject({
    profileById: { nina: { model: { profileId: 'ninaPrf' } } },
  });
  // Agreeing means moving nina from the pending account ids to the staff's profile ids; only then
  // can she read the chats.
  await answer({ staff: ['ninaPrf'], staffPending: [] });
  expect(await standing()).toEqual(['staff', 'reads']);
});

test('who is invited to the staff of an exhibitor finds it chosen, also if others cannot name it, and can decline', async ({ backend }) => {
  const [nina, vera, vendorId] = [await backend.as('nina'), await backend.as('vera'), 'exhibitor0'];
  // With self-selection off, nina can find this exhibitor in her form only because it has named
  // her.
  await backend.control('change', { kind: 'exhibitor', id: vendorId, fields: { isSelfSelect: false } });
  const editAuthor = { accountId: 'vera', isOrganiser: false };
  const entry = { accountId: null, email: 'nina@sample.test', firstName: '', lastName: '', source: 'MIVORA' } as const;
  // vera needs nina as a contact, entered by address, before she can invite her to the staff by
  // account id.
  await backend.post(contactApi.manage, { contacts: { add: [entry], remove: [] } }, vera);
  await backend.post(vendorApi.update, { orgId, vendorId, editAuthor, staffPending: ['nina'] }, vera);
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth }, nina)).toMatchObject({ vendors: { current: [vendorId] } });
  // An empty list is a decline, whereas leaving `vendors` out would have accepted the invitation.
  await backend.post(orgProfileApi.join, { orgId, auth, vendors: [] }, nina);
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth }, nina)).toMatchObject({ vendors: { current: [] } });
});

test('guests stand among the participants by the name on the organisers’ list, until they say their own', async ({ backend }) => {
  const email = 'ada@sample.test';
  const { inviteId } = await invite(backend, { email, firstName: 'Ada', lastName: 'Weaver' });
  await backend.post(inviteApi.send, { orgId, selection: { mode: 'PICKED', ids: [inviteId] } }, await backend.as('olga'));
  // The reply to sending does not wait for the mail, so the check is repeated until it has
  // arrived.
  await expect(async () => expect(await backend.newestMail()).toMatchObject({ to: email })).toPass();

  const hyperlink = (await backend.newestMail()).link!.split('/action/')[1]!;
  const auth = { orgId, hyperlink };
  const registered = await backend.post(authApi.registerHyperlink, { hyperlink, locale: 'EN_US', timezone: 'Europe/Berlin' });
  const ada = { authorization: `Bearer ${registered.success && registered.jwt}` };
  // Ada signed up without giving a name, so the one on the organisers' list is shown, both in the
  // form and after the join.
  const named = { profile: { firstName: 'Ada', lastName: 'Weaver' } };
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth }, ada)).toMatchObject(named);
  expect(await backend.post(orgProfileApi.join, { orgId, auth }, ada)).toMatchObject(named);
  // Only the first name is sent. The last name in the reply shows that joining had copied the
  // listed name to the account.
  expect(await backend.post(accountApi.update, { firstName: 'Adele' }, ada)).toMatchObject({ firstName: 'Adele', lastName: 'Weaver' });
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth }, ada)).toMatchObject({ profile: { firstName: 'Adele' } });
});

// Differs from the entered speaker further up: person0Prf is a participant already, so registering
// with the address leads straight to that profile, and `isExisting` is true before any join.
test('who is among the participants, and registers with that address, is in the event', async ({ backend }) => {
  const olga = await backend.as('olga');
  await backend.post(orgProfileApi.sendForm, { orgId, profileId: 'person0Prf', customEmailId: speakerFormInvitation }, olga);
  const hyperlink = (await backend.newestMail()).link!.split('/action/')[1]!;
  const registered = await backend.post(authApi.registerHyperlink, { hyperlink, locale: 'EN_US', timezone: 'Europe/Berlin' });
  const amara = { authorization: `Bearer ${registered.success && registered.jwt}` };
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth: {} }, amara)).toMatchObject({
    profile: { profileId: 'person0Prf', firstName: 'Amara' },
    constraint: { isExisting: true },
  });
});

test('a bot welcomes a newcomer once to each event', async ({ backend }) => {
  const nina = await backend.as('nina');
  const invite = (orgId: string) => backend.post(botApi.invite, { kind: 'ORG_FIRST_RUN', orgId }, nina);
  expect(await backend.post(botApi.invite, { kind: 'ONBOARD_HELPER', orgId: null }, nina)).toMatchObject({ success: true });
  expect(await invite('expo')).toMatchObject({ success: true });
  // Repeated on purpose: the second invitation to the same event succeeds but must not add another
  // message.
  expect(await invite('expo')).toMatchObject({ success: true });
  // The id of a chat between two people lists their account ids in alphabetical order, hence
  // `helper-nina` here and `anna-helper` below.
  const page = { chatId: 'PAIR-helper-nina', cursor: null, blurbType: null, limit: 20 };
  const reply = await backend.post(chatApi.blurbs, page, nina);
  // Compares the whole list, so a third message would fail the test: one greeting in general and
  // one for the event.
  expect(reply.success && reply.chat.blurbs.map(({ preview }) => preview)).toEqual([
    expect.stringContaining('Hello Nina, good to have you here!'),
    expect.stringContaining('Hello Nina, welcome to Sample Expo!'),
  ]);
  // The language of the greeting follows the header of the request that invites the bot.
  const anna = { ...(await backend.as('anna')), 'accept-language': 'pt-PT' };
  await backend.post(botApi.invite, { kind: 'ONBOARD_HELPER', orgId: null }, anna);
  const inPortuguese = await backend.post(chatApi.blurbs, { ...page, chatId: 'PAIR-anna-helper' }, anna);
  expect(inPortuguese).toMatchObject({ chat: { blurbs: [{ preview: expect.stringContaining('Olá, Anna') }] } });
  expect(await backend.post(contactApi.read, { accountIdList: ['helper'] }, nina)).toMatchObject({
    contactById: { helper: { model: { firstName: 'Mivora', isBot: true } } },
  });
});
