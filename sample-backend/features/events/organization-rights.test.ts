/*
 * Checks who gets into an event and what they can do there: people without a login, visitors with
 * a link, participants, organisers and platform administrators. The tests change the sample events
 * through backend.control or as an organiser, then make the same calls as different people and
 * compare the answers. Several keep one login while the settings change, which shows that rights
 * are looked up at each call and not fixed at the login.
 */
import { Tokens } from '../../server/tokens';
import { hyperlinkApi } from '../../../src/core/hyperlinks/hyperlink-calls.api';
import { authApi } from '../../../src/core/session/auth.api';
import { anonConfigApi } from '../../../src/repositories/anon-config/anon-config.api';
import { formatApi } from '../../../src/repositories/format/format.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { orgCacheApi } from '../../../src/repositories/org-cache/org-cache.api';
import { newSpeaker } from '../../../src/repositories/org-profile/new-speaker';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { orgTextApi } from '../../../src/repositories/org-text/org-text.api';
import { organizationApi } from '../../../src/repositories/organization/organization.api';
import { roomApi } from '../../../src/repositories/room/room.api';
import { vendorApi } from '../../../src/repositories/vendor/vendor.api';
import { expect, test } from '../../fixtures';
import { blankExhibitor } from '../exhibitors/exhibitors.testing';

test('published events are open to everybody, others to their members, and what organisers edit to them', async ({ backend }) => {
  await backend.control('change', { kind: 'event', id: 'expo', fields: { isPublic: false } });
  const read = async (headers: Record<string, string>, source: boolean) => {
    // One event is closed, one is public and one does not exist. The answers are compared in this
    // order.
    const reply = await backend.post(organizationApi.read, { orgIdList: ['expo', 'summit', 'nowhere'], locale: 'DE_DE', source }, headers);
    return reply.success && Object.values(reply.organizationById).map((it) => (it.success ? it.model.name : it.reason));
  };
  const [nina, anna, olga] = await Promise.all(['nina', 'anna', 'olga'].map((name) => backend.as(name)));
  expect(await read({}, false)).toEqual(['FORBIDDEN', 'Hafengipfel', 'NOT_FOUND']);
  // A login alone opens nothing: nina gets the same answers as somebody without one.
  expect(await read(nina!, false)).toEqual(['FORBIDDEN', 'Hafengipfel', 'NOT_FOUND']);
  expect(await read(anna!, false)).toEqual(['Sample Expo', 'Hafengipfel', 'NOT_FOUND']);
  // The source is for organisers. Being a member of the closed event does not help, nor does it
  // help that the other one is public.
  expect(await read(anna!, true)).toEqual(['FORBIDDEN', 'FORBIDDEN', 'NOT_FOUND']);
  expect(await read(olga!, true)).toEqual(['Sample Expo', 'Hafengipfel', 'NOT_FOUND']);
});

test('an event that is not open to its participants shows them itself, and nothing of what happens in it', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  // Tries five calls on one event: reading the event itself, its rooms, its exhibitors, and
  // writing in the chats of a lecture and of the organisers. The result has true for each that
  // worked and the reason for each that did not.
  const enter = async (orgId: string, eventId: string, who = anna) => {
    const blurb = { blurbType: 'TEXT', preview: 'Hello', fulltext: null } as const;
    const answers = [
      await backend.post(organizationApi.read, { orgIdList: [orgId], locale: 'EN_US', source: false }, who),
      await backend.post(roomApi.list, { orgId }, who),
      await backend.post(vendorApi.list, { orgId, limit: 9, cursor: null }, who),
      await backend.post(chatApi.addBlurb, { chatId: `LECTURE-${orgId}-${eventId}`, progressId: '1', blurb }, who),
      await backend.post(chatApi.addBlurb, { chatId: `ORGA-${orgId}`, progressId: '2', blurb }, who),
    ];
    return answers.map((it) => it.success || it.reason);
  };
  // Outside, only the first of the five calls works, which is the one for the event itself.
  const [inside, outside] = [Array(5).fill(true), [true, ...Array(4).fill('FORBIDDEN')]];
  expect([await enter('summit', 'summit0'), await enter('closed', 'depot0')]).toEqual([outside, outside]);
  // Organisers have to prepare the event, so they are let in while participants are still kept
  // out.
  expect(await enter('summit', 'summit0', olga)).toEqual(inside);
  // The ticket changes on the server while anna keeps the login from the start of the test, and
  // the next call must already let her in.
  await backend.control('change', { kind: 'person', id: 'summit-annaPrf', fields: { tickets: ['business'] } });
  expect(await enter('summit', 'summit0')).toEqual(inside); // they come in earlier
  // Switching the event off also shuts out those whose ticket let them in early.
  await backend.control('change', { kind: 'event', id: 'summit', fields: { isDisabled: true } });
  expect(await enter('summit', 'summit0')).toEqual(outside);
});

test('organisers change single settings and texts', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  const changes = { orgId: 'expo', name: { EN_US: 'New', DE_DE: 'Neu' }, menuConfig: { speakersTab: { EN_US: 'Stage' } } };
  expect(await backend.post(organizationApi.update, changes, anna)).toMatchObject({ reason: 'FORBIDDEN' });
  // The request names one entry of the menu, and the answer must still have the others, such as
  // the initial ones.
  expect(await backend.post(organizationApi.update, changes, olga)).toMatchObject({
    org: { name: 'New', nameSource: { DE_DE: 'Neu' }, menuConfig: { speakersTab: 'Stage', initial: { orgMenu: expect.any(String) } } },
  });
});

test('organisers of one event change nothing in another, but platform administrators do', async ({ backend }) => {
  // Ben becomes an organiser of one event only, and tries from there to reach into another.
  await backend.control('change', { kind: 'event', id: 'forum', fields: { admins: ['ben'] } });
  const ben = await backend.as('ben');
  // The id is that of an exhibitor in the other event. Creating this one must not overwrite that
  // one, which still has its old name when it is read below.
  const forged = { ...blankExhibitor, orgId: 'forum', id: 'exhibitor0', vendorId: 'exhibitor0', name: { EN_US: 'Mine' } };
  await backend.post(vendorApi.create, forged, ben);
  const read = await backend.post(vendorApi.read, { orgId: 'expo', vendorIdList: ['exhibitor0'] }, ben);
  expect(read).toMatchObject({ vendorById: { exhibitor0: { model: { name: 'Quayline' } } } });

  const room = { name: { EN_US: 'Mine' }, pubName: {}, color: null, capacity: null, mapUrl: null, geoPt: null, video: null };
  // The type of the call has no field for the id, hence the cast. The server has to choose an id
  // itself, even if one is sent.
  const created = await backend.post(roomApi.create, { orgId: 'forum', id: 'room0', ...room } as never, ben);
  const roomId = created.success ? created.orgRoom.roomId : '';
  // If the server had taken over 'room0', this could remove the other event's room, which is why
  // the list below must still contain it.
  expect(await backend.post(roomApi.remove, { orgId: 'forum', roomId }, ben)).toMatchObject({ success: true });
  const left = await backend.post(roomApi.list, { orgId: 'expo' }, ben);
  expect(left.success && left.orgRooms.map((it) => it.roomId)).toContain('room0');
  const update = async (name: string) =>
    backend.post(organizationApi.update, { orgId: 'expo', isVendorEnabled: true }, await backend.as(name));
  // Paula is let through without being named in this test as an organiser of the event, and the
  // answer even calls her its administrator.
  expect([await update('ben'), await update('paula')]).toMatchObject([{ reason: 'FORBIDDEN' }, { org: { iAmAdmin: true } }]);
});

test('visitors without an account find their way in an event, also in one that is not public', async ({ backend }) => {
  await backend.control('change', { kind: 'event', id: 'expo', fields: { isPublic: false } });
  // The token names no account, only the one event that it is for. It is signed here directly, so
  // the test needs no visitors' link.
  const jwt = new Tokens('sample-password').sign({ sub: 'anon', scope: ['ORG_ANON'], sessionId: 's', orgId: 'expo' });
  const visitor = { authorization: `Bearer ${jwt}` };
  const read = (orgId: string) => backend.post(organizationApi.read, { orgIdList: [orgId], locale: 'EN_US', source: false }, visitor);
  expect(await read('expo')).toMatchObject({ organizationById: { expo: { model: { name: 'Sample Expo' } } } });
  expect(await backend.post(roomApi.list, { orgId: 'expo' }, visitor)).toMatchObject({ success: true });
  // The same token gives nothing in another event.
  expect(await backend.post(roomApi.list, { orgId: 'forum' }, visitor)).toMatchObject({ reason: 'FORBIDDEN' });
  // Visitors may enter, but the source takes more than that. The refusal stands at the single
  // format, while the call as a whole is answered.
  expect(await backend.post(formatApi.read, { orgId: 'expo', formatIdList: ['talk'], source: true }, visitor)).toMatchObject({
    formatById: { talk: { reason: 'FORBIDDEN' } },
  });
});

test("a visitors' link works until it is switched off or deleted, which also ends the visits", async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  const fields = { orgId: 'expo', name: 'Press', tickets: ['business'], isOrgMenuEnabled: true };
  expect(await backend.post(anonConfigApi.create, fields, anna)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(anonConfigApi.list, { orgId: 'expo' }, anna)).toMatchObject({ reason: 'FORBIDDEN' });
  const created = await backend.post(anonConfigApi.create, fields, olga);
  if (!created.success) throw new Error('no link was created');

  const { anonConfigId: configId, url } = created.orgAnonConfig;
  // The address comes from the server's answer, so it replaces the one in the definition of the
  // call. The cast only satisfies the type.
  const open = () => backend.post({ ...hyperlinkApi.ofAddress, url: url as '/' }, {});
  const link = await open();
  // This uses the hyperlink that was read before the removal, so the last calls can try an old
  // link again.
  const enter = () => backend.post(authApi.useOrgAnonLink, { hyperlink: link.success ? link.hyperlink : '' });
  const entered = await enter();
  const visitor = { authorization: `Bearer ${entered.success ? entered.jwt : ''}` };
  // The same visitor is refused while access is off and let in again once it is on, without a new
  // token.
  for (const isAnonymousAccessEnabled of [false, true]) {
    await backend.post(organizationApi.update, { orgId: 'expo', isAnonymousAccessEnabled }, olga);
    expect(await backend.post(roomApi.list, { orgId: 'expo' }, visitor)).toMatchObject({ success: isAnonymousAccessEnabled });
  }

  await backend.post(anonConfigApi.remove, { orgId: 'expo', configId }, olga);
  // After the removal the address leads nowhere, and the hyperlink that somebody may have kept no
  // longer lets anybody in.
  expect([await open(), await enter()]).toMatchObject([{ reason: 'NOT_FOUND' }, { reason: 'HYPERLINK_INVALID' }]);
  // The visitor's token was issued before the removal, and it must stop working as well.
  expect(await backend.post(roomApi.list, { orgId: 'expo' }, visitor)).toMatchObject({ success: false });
});

test('an event has exhibitors from the first one on that is published', async ({ backend }) => {
  const olga = await backend.as('olga');
  const add = (isPublished: boolean) =>
    backend.post(vendorApi.create, { ...blankExhibitor, orgId: 'summit', name: { EN_US: 'New' }, vendor: 'standard', isPublished }, olga);
  const hasExhibitors = async () => {
    const reply = await backend.post(orgCacheApi.read, { orgId: 'summit' });
    return reply.success && reply.orgCache.hasExhibitors;
  };
  // An exhibitor that is not published must not count, or the event would seem to have some when
  // readers can see none.
  await add(false);
  expect(await hasExhibitors()).toBe(false);
  // The news has to arrive in the answer to the very call that publishes the exhibitor, so the
  // test asks for no heartbeat.
  const news = { type: 'ORG_CACHE_CHANGE', data: expect.objectContaining({ orgId: 'summit' }) };
  expect(await add(true)).toMatchObject({ channel: expect.arrayContaining([expect.objectContaining(news)]) });
  expect(await hasExhibitors()).toBe(true);
});

test('an access code opens one event, and only its organisers can read it', async ({ backend }) => {
  const olga = await backend.as('olga');
  const change = (orgId: string, conferenceCode: string) =>
    backend.post(organizationApi.updateCode, { orgId, conferenceCode, personalCodeLength: 6 }, olga);
  // Sends no headers: the code alone has to open the event.
  const open = (conferenceCode: string) => backend.post(organizationApi.readAuth, { auth: { conferenceCode }, locale: 'EN_US' });
  // The other event still has this code, and a code must lead to one event only.
  expect(await change('summit', 'EXPO')).toMatchObject({ reason: 'CODE_IN_USE' });
  // The code is sent in small letters and comes back in capitals.
  expect(await change('expo', 'fair')).toMatchObject({ org: { conferenceCode: 'FAIR', personalCodeLength: 6 } });
  expect(await open('FAIR')).toMatchObject({ organization: { orgId: 'expo' } });
  // The whole answer is searched as text, so the code is found in whatever field it might appear.
  expect(JSON.stringify(await open('FAIR'))).not.toContain('FAIR');
  // The new code replaces the old one, which must stop working at once.
  expect(await open('EXPO')).not.toHaveProperty('organization');

  // Both events get the same value here, and the second is not refused with CODE_IN_USE as it was
  // above.
  for (const orgId of ['expo', 'summit']) expect(await change(orgId, '')).toMatchObject({ org: { conferenceCode: '' } });
  expect(await open('FAIR')).not.toHaveProperty('organization');
});

test('who is expected as a speaker or with a ticket can join an event that is not public', async ({ backend }) => {
  const [orgId, olga] = ['expo', await backend.as('olga')];
  await backend.control('change', { kind: 'event', id: orgId, fields: { isPublic: false } });
  const open = async (name: string) => backend.post(organizationApi.readAuth, { auth: { orgId }, locale: 'EN_US' }, await backend.as(name));
  // Dora has an account but no part in the event yet. This makes sure that the speaker's profile
  // below is what lets her in.
  expect(await open('dora')).not.toHaveProperty('organization');

  // The organiser gives dora's e-mail address, not her account.
  const speaker = newSpeaker(orgId, { firstName: 'Dora', lastName: 'Fairweather', email: 'dora@sample.test' });
  expect(await backend.post(orgProfileApi.create, speaker, olga)).toMatchObject({ success: true });
  expect(await open('dora')).toMatchObject({ organization: { orgId } });
  expect(await open('nina')).toMatchObject({ organization: { orgId } }); // she has a ticket
});

test('visitors read before the login what the first screens show', async ({ backend }) => {
  const [orgId, locale] = ['expo', 'DE_DE'];
  // None of the calls in this test has headers, so they are all made without a login.
  expect(await backend.post(orgTextApi.read, { orgIdList: [orgId], locale, source: false })).toMatchObject({
    orgTextById: { expo: { model: { registerHelp: expect.stringContaining('Fragen zum Ticket'), termsAndConditions: '/sample/terms' } } },
  });
  expect(await backend.post(orgCacheApi.read, { orgId })).toMatchObject({
    orgCache: { hasLectures: true, sponsorCountries: expect.arrayContaining(['DE', 'PL']) },
  });
  // Even the source of a visitors' link is open here, unlike that of events and formats.
  expect(await backend.post(anonConfigApi.read, { orgId, configIdList: ['visitors'], source: true })).toMatchObject({
    orgAnonConfigById: { visitors: { model: { registrationOption: 'MIVORA' } } },
  });
  // Formats are not needed on the first screens, and without a login they are refused as a whole.
  expect(await backend.post(formatApi.list, { orgId })).toMatchObject({ reason: 'AUTH_MISSING_HEADER' });
});
