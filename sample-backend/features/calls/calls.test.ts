import { channelApi } from '../../../src/core/push/channel.api';
import type { Call } from '../../../src/core/requests/call';
import { HOUR, SECOND } from '../../../src/core/time/time-units';
import { blockApi } from '../../../src/repositories/block/block.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { eventApi } from '../../../src/repositories/event/event.api';
import { groupApi } from '../../../src/repositories/group/group.api';
import { cinemaApi, phoneApi, phoneTrackApi } from '../../../src/repositories/phone/phone.api';
import { clock, expect, type SampleBackend, test } from '../../fixtures';
import { claimsIn } from '../../server/tokens';

const withBen = 'PAIR-anna-ben';
const nobodyNew = { addMembers: [], addAdmins: [], removeAdmins: [] };
const noRoom = { orgId: null, profileId: null, videoId: null };

/** Somebody who calls and is called. */
async function caller(backend: SampleBackend, name: string) {
  const headers = await backend.as(name);
  const post = <Req extends object, Rep extends object, R extends string>(call: Call<Req, Rep, string, R>, request: NoInfer<Req>) =>
    backend.post(call, request, headers);
  const news = async () => (await post(channelApi.heartbeat, { progressId: '' })).channel ?? [];
  await news();
  /** What becomes of the call, or why it is refused. */
  const send = async (call: typeof phoneApi.join | typeof phoneApi.decline | typeof phoneApi.hangup, phoneId: string) => {
    const reply = await post(call as typeof phoneApi.join, { phoneId });
    return reply.success ? reply.phone.phoneState : reply.reason;
  };
  return {
    post,
    news,
    call: async (chatId = withBen, more: Partial<Parameters<NonNullable<(typeof phoneApi.create)['types']>>[0]> = {}) => {
      const reply = await post(phoneApi.create, { chatId, eventId: null, phoneType: null, room: noRoom, ...more });
      return reply.success ? reply.phone.phoneId : reply.reason;
    },
    join: (phoneId: string) => send(phoneApi.join, phoneId),
    decline: (phoneId: string) => send(phoneApi.decline, phoneId),
    hangUp: (phoneId: string) => send(phoneApi.hangup, phoneId),
    /** The state of a call, or why it cannot be read. */
    sees: async (phoneId: string) => {
      const reply = await post(phoneApi.read, { phoneIdList: [phoneId] });
      const answer = reply.success ? reply.phoneById[phoneId] : undefined;
      return answer?.success ? answer.model.phoneState : answer?.reason;
    },
    /** The latest message of a chat, and the call that runs there. */
    chat: async (chatId = withBen) => {
      const reply = await post(chatApi.blurbs, { chatId, cursor: null, blurbType: null, limit: 1 });
      if (!reply.success) return undefined;
      const { blurbs, phoneId, newsCount } = reply.chat;
      return { message: blurbs[0]?.blurbType, phoneId, newsCount };
    },
    members: async (phoneId: string) => {
      const reply = await post(phoneTrackApi.list, { phoneId });
      return reply.success ? reply.members.map((it) => it.profileId) : reply.reason;
    },
  };
}
type Person = Awaited<ReturnType<typeof caller>>;

const all = <const N extends readonly string[]>(backend: SampleBackend, ...names: N) =>
  Promise.all(names.map((it) => caller(backend, it))) as Promise<{ readonly [I in keyof N]: Person }>;

test.describe('a call between two people', () => {
  const ways: readonly [string, (anna: Person, ben: Person, id: string) => Promise<unknown>, string, string][] = [
    [
      'is answered, and ends with the first who leaves',
      async (anna, ben, id) => (await ben.join(id), ben.hangUp(id)),
      'HANGUP',
      'SYS_PHONE_ACCEPTED',
    ],
    ['is declined', (_, ben, id) => ben.decline(id), 'DECLINED', 'SYS_PHONE_DECLINED'],
    ['is given up by the caller', (anna, _, id) => anna.hangUp(id), 'HANGUP', 'SYS_PHONE_MISSED'],
    [
      'is not answered',
      async (anna, _, id) => {
        clock.set(clock.now() + 50 * SECOND);
        await expect.poll(() => anna.sees(id)).toBe('HANGUP');
      },
      'HANGUP',
      'SYS_PHONE_MISSED',
    ],
  ];
  for (const [name, happens, state, message] of ways)
    test(name, async ({ backend }) => {
      const [anna, ben] = await all(backend, 'anna', 'ben');
      const id = await anna.call();
      expect(await ben.news()).toContainEqual({ type: 'PHONE_CHANGE', data: { phoneId: id } });
      expect([await anna.sees(id), await ben.sees(id), (await ben.chat())?.phoneId]).toEqual(['RINGING', 'RINGING', id]);
      await happens(anna, ben, id);
      expect([await anna.sees(id), await ben.sees(id), await ben.chat()]).toEqual([
        state,
        state,
        expect.objectContaining({ message, phoneId: null }),
      ]);
      expect(await ben.join(id)).toBe('EXPIRED');
    });
});

test('who does not want calls is called only for a meeting', async ({ backend }) => {
  const [anna, ben, sam] = await all(backend, 'anna', 'ben', 'sam');
  await backend.control('change', { kind: 'account', id: 'sam', fields: { isReachableVideo: false } });
  await backend.control('change', { kind: 'group', id: 'elmsund', fields: { members: ['anna', 'sam'] } });
  expect([await anna.call('PAIR-anna-sam'), await anna.call('GROUP-elmsund')]).toEqual(['FORBIDDEN', 'FORBIDDEN']);
  const ofMany = await anna.call('GROUP-nightTable');
  expect([await ben.sees(ofMany), await sam.sees(ofMany), await sam.join(ofMany)]).toEqual(['RINGING', 'DECLINED', 'IN_CALL']);
  await Promise.all([anna.hangUp(ofMany), sam.hangUp(ofMany)]);
  const id = await anna.call('PAIR-anna-sam', { eventId: 'meeting1' }); // Sam's with Anna and Olga
  expect(await sam.sees(id)).toBe('RINGING');
});

test('who is on time for a meeting can wait there, although the other one declines, or does not answer', async ({ backend }) => {
  const [anna, sam] = await all(backend, 'anna', 'sam');
  const chatId = 'PAIR-anna-sam';
  const declined = await anna.call(chatId, { eventId: 'meeting1' }); // Sam's with Anna and Olga
  await sam.decline(declined);
  expect([await anna.sees(declined), await anna.chat(chatId)]).toEqual([
    'IN_CALL',
    expect.objectContaining({ message: 'SYS_PHONE_DECLINED', phoneId: declined }),
  ]);
  await anna.hangUp(declined);
  const missed = await anna.call(chatId, { eventId: 'meeting1' });
  clock.set(clock.now() + 50 * SECOND);
  await expect.poll(() => anna.sees(missed)).toBe('IN_CALL');
  expect(await sam.chat(chatId)).toMatchObject({ message: 'SYS_PHONE_MISSED', phoneId: missed });
  expect([await sam.join(missed), await anna.members(missed)]).toEqual(['IN_CALL', ['annaPrf', 'samPrf']]);
});

test('a group rings until each has answered, and talks until the last one leaves', async ({ backend }) => {
  const [anna, ben, sam] = await all(backend, 'anna', 'ben', 'sam');
  const id = await anna.call('GROUP-nightTable');
  expect(await ben.join(id)).toBe('IN_CALL');
  expect([await anna.sees(id), await sam.sees(id)]).toEqual(['IN_CALL', 'RINGING']);
  expect(await sam.decline(id)).toBe('IN_CALL');
  await anna.hangUp(id);
  expect(await ben.members(id)).toEqual(['benPrf']);
  expect(await sam.call('GROUP-nightTable')).toBe(id);
  expect(await sam.join(id)).toBe('IN_CALL');
  await Promise.all([ben.hangUp(id), sam.hangUp(id)]);
  expect(await anna.sees(id)).toBe('HANGUP');
});

test('an exhibitor rings until one of the staff answers', async ({ backend }) => {
  const [anna, sam, vera] = await all(backend, 'anna', 'sam', 'vera');
  const chatId = 'VENDOR_USER-expo-exhibitor0-anna';
  await backend.control('change', { kind: 'exhibitor', id: 'exhibitor0', fields: { staff: ['samPrf', 'veraPrf'] } });
  const id = await anna.call(chatId);
  expect([await sam.sees(id), await vera.sees(id)]).toEqual(['RINGING', 'RINGING']);
  await vera.join(id);
  expect([await sam.sees(id), await anna.sees(id)]).toEqual(['IN_CALL', 'IN_CALL']);
  await Promise.all([anna.hangUp(id), vera.hangUp(id)]);
  const back = await vera.call(chatId);
  await sam.join(back);
  expect(await anna.sees(back)).toBe('RINGING');
});

test('who is removed from a group is out of its call at once, and does not ring any more', async ({ backend }) => {
  const [anna, ben, sam] = await all(backend, 'anna', 'ben', 'sam');
  const groupId = 'nightTable';
  await backend.control('change', { kind: 'group', id: groupId, fields: { admins: ['anna'] } });
  const id = await anna.call(`GROUP-${groupId}`);
  await ben.join(id);
  await Promise.all([ben.news(), sam.news()]);
  await anna.post(groupApi.membership, { groupId, ...nobodyNew, removeMembers: ['ben', 'sam'] });
  for (const person of [ben, sam]) {
    expect(await person.news()).toContainEqual({ type: 'PHONE_CHANGE', data: { phoneId: id } });
    expect(await person.sees(id)).toBe('FORBIDDEN');
  }
  expect([await anna.members(id), await anna.sees(id)]).toEqual([['annaPrf'], 'IN_CALL']);
});

test('only a missed call is news', async ({ backend }) => {
  const [anna, ben] = await all(backend, 'anna', 'ben');
  const news = async () => (await ben.chat())!.newsCount;
  const before = await news();
  await ben.decline(await anna.call());
  const id = await anna.call();
  await ben.join(id);
  await ben.hangUp(id);
  expect(await news()).toBe(before);
  await anna.hangUp(await anna.call());
  expect(await news()).toBe(before + 1);
});

test('a call ends after its people have gone without a word', async ({ backend }) => {
  const [anna, ben] = await all(backend, 'anna', 'ben');
  const id = await anna.call('GROUP-nightTable');
  await ben.join(id);
  clock.set(clock.now() + 60 * SECOND);
  await ben.post(phoneTrackApi.update, { phoneId: id });
  clock.set(clock.now() + 60 * SECOND);
  await expect.poll(() => ben.members(id)).toEqual(['benPrf']);
  clock.set(clock.now() + 60 * SECOND);
  await expect.poll(() => ben.sees(id)).toBe('HANGUP');
});

test('only those who belong to a chat call there, and hear of it', async ({ backend }) => {
  const [anna, ben, sam, nina] = await all(backend, 'anna', 'ben', 'sam', 'nina');
  expect([await sam.call(), await nina.call('PAIR-anna-nina'), await anna.call('POST-expo-post0')]).toEqual([
    'FORBIDDEN',
    'NOT_FOUND',
    'FORBIDDEN',
  ]);
  const id = await anna.call();
  expect([await sam.sees(id), await sam.join(id), await sam.hangUp(id), await sam.members(id)]).toEqual(Array(4).fill('FORBIDDEN'));
  expect(await sam.news()).toEqual([]);
  await anna.hangUp(id);

  const nobody = { blockAccounts: [], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] };
  await ben.post(blockApi.update, { ...nobody, blockAccounts: ['anna'] });
  await ben.news();
  const unheard = await anna.call();
  expect([await anna.sees(unheard), (await anna.chat())?.phoneId]).toEqual(['RINGING', unheard]);
  expect([await ben.news(), (await ben.chat())?.phoneId, await ben.sees(unheard)]).toEqual([[], null, 'DECLINED']);
});

test('a group of somebody and who has blocked them rings like any other', async ({ backend }) => {
  const [anna, ben] = await all(backend, 'anna', 'ben');
  await ben.post(blockApi.update, { blockAccounts: ['anna'], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] });
  const participants = [{ accountId: 'ben', firstName: '', lastName: '', email: null, source: 'NONE' as const }];
  const group = { progressId: '1', name: 'Two', description: '', photo: null, admins: [], organizations: [], participants };
  const created = await anna.post(groupApi.create, group);
  await ben.news();
  const id = await anna.call(created.success ? created.chatId : '');
  expect([await anna.sees(id), await ben.sees(id), await ben.news()]).toEqual(['RINGING', 'FORBIDDEN', []]);
});

test('who has blocked the caller sees that a group talks, but it does not ring', async ({ backend }) => {
  const [anna, ben, sam] = await all(backend, 'anna', 'ben', 'sam');
  const chatId = 'GROUP-nightTable';
  const told = { type: 'CHAT_CHANGE', data: expect.objectContaining({ chatId }) };
  await ben.post(blockApi.update, { blockAccounts: ['anna'], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] });
  await ben.news();
  const id = await anna.call(chatId);
  expect([await ben.news(), (await ben.chat(chatId))?.phoneId, await ben.sees(id)]).toEqual([[told], id, 'DECLINED']);
  await sam.join(id);
  expect(await ben.sees(id)).toBe('IN_CALL');
  await ben.news();
  await Promise.all([anna.hangUp(id), sam.hangUp(id)]);
  expect([await ben.news(), (await ben.chat(chatId))?.phoneId]).toEqual([[told], null]);
});

test('a session lets in whom it admits, until it is over', async ({ backend }) => {
  const [anna, ben, olga] = await all(backend, 'anna', 'ben', 'olga');
  const chatId = 'LECTURE-expo-session1';
  const session = (fields: object) => backend.control('change', { kind: 'session', id: 'session1', fields });
  const id = await anna.call(chatId, { eventId: 'session1' });
  expect(await anna.sees(id)).toBe('IN_CALL');
  expect([await ben.call(chatId), await ben.join(id), await olga.call(chatId)]).toEqual(['FORBIDDEN', 'FORBIDDEN', id]);
  expect(await olga.news()).toEqual([]); // it rings for nobody
  await session({ phone: 'EVERYONE' });
  expect(await ben.join(id)).toBe('IN_CALL');
  await Promise.all([anna.hangUp(id), ben.hangUp(id), olga.hangUp(id)]);
  await session({ phoneType: 'URL', phoneProvider: { url: 'https://calls.test/kerbs' } });
  const reply = await anna.post(phoneApi.create, { chatId, eventId: null, phoneType: null, room: noRoom });
  expect(reply).toMatchObject({ phone: { phoneType: 'URL', url: 'https://calls.test/kerbs' } });
  await anna.hangUp(await anna.call(chatId));
  clock.set(clock.now() + 3 * HOUR);
  expect(await anna.call(chatId)).toBe('EXPIRED');
});

test('who has started a discussion is called by the first who comes', async ({ backend }) => {
  const [anna, ben] = await all(backend, 'anna', 'ben');
  const fields = { phone: 'EVERYONE', creator: 'ben', speakers: ['benPrf'] };
  await backend.control('change', { kind: 'session', id: 'session1', fields });
  const id = await anna.call('LECTURE-expo-session1');
  expect([await anna.sees(id), await ben.sees(id)]).toEqual(['RINGING', 'RINGING']);
  await ben.decline(id);
  expect(await anna.sees(id)).toBe('IN_CALL'); // others may still come
  await anna.hangUp(id);
  clock.set(clock.now() + 3 * HOUR);
  expect(await anna.sees(await anna.call('LECTURE-expo-session1'))).toBe('RINGING');
});

test('a meeting has one call, whatever chat it was started in', async ({ backend }) => {
  const [anna, ben, sam] = await all(backend, 'anna', 'ben', 'sam');
  const eventId = 'meeting1'; // Sam's with Anna and Olga
  const id = await anna.call(`EVENT-${eventId}`, { eventId });
  expect(await sam.call('PAIR-anna-sam', { eventId })).toBe(id);
  expect(await ben.call(withBen, { eventId })).toBe('FORBIDDEN');
  await sam.join(id);
  await sam.post(eventApi.membership, { eventId, ...nobodyNew, removeMembers: ['anna'] });
  expect([await anna.sees(id), await sam.members(id)]).toEqual(['FORBIDDEN', ['samPrf']]);
  await sam.hangUp(id);
  await backend.control('change', { kind: 'meeting', id: eventId, fields: { eventState: 'CANCELED' } });
  expect(await sam.call(`EVENT-${eventId}`, { eventId })).toBe('EXPIRED');
});

test('a call has the name that its meeting has for each, also if a blocked person has changed it', async ({ backend }) => {
  const [anna, olga, sam] = await all(backend, 'anna', 'olga', 'sam');
  const eventId = 'meeting1'; // Sam's with Anna and Olga
  const id = await sam.call(`EVENT-${eventId}`, { eventId });
  const name = async ({ post }: Person) => {
    const reply = await post(phoneApi.read, { phoneIdList: [id] });
    const answer = reply.success && reply.phoneById[id];
    return answer && answer.success && 'subject' in answer.model && answer.model.subject;
  };
  const before = await name(anna);
  await anna.post(blockApi.update, { blockAccounts: ['sam'], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] });
  await sam.post(eventApi.update, { eventId, name: { EN_US: 'Why did you block me?' } });
  expect([await name(anna), await name(olga)]).toEqual([before, 'Why did you block me?']);
});

test('guests meet in the video room of its owner', async ({ backend }) => {
  const [anna, ben, sam] = await all(backend, 'anna', 'ben', 'sam');
  const room = { orgId: 'expo', profileId: 'samPrf', videoId: 'studio' };
  const first = await anna.call('PAIR-anna-sam', { room });
  expect(await sam.join(first)).toBe('IN_CALL');
  const second = await ben.call('PAIR-ben-sam', { room });
  expect(await sam.sees(second)).toBe('IN_CALL'); // he is there already
  const roomOf = async (person: Person, phoneId: string) => {
    const reply = await person.post(phoneApi.join, { phoneId });
    return reply.success && [reply.phone.room, claimsIn(reply.token ?? '')];
  };
  const [annas, bens] = [await roomOf(anna, first), await roomOf(ben, second)];
  expect(bens).toEqual([
    annas && annas[0],
    expect.objectContaining({ context: { user: expect.objectContaining({ name: 'Ben Adeyami' }) } }),
  ]);
  expect(await ben.call(withBen, { room })).toBe('BAD_REQUEST');
});

test('a video plays for everybody in the call', async ({ backend }) => {
  const [anna, ben, olga] = await all(backend, 'anna', 'ben', 'olga');
  const phoneId = await anna.call('LECTURE-expo-session1');
  await olga.join(phoneId);
  await olga.news();
  const cinema = await anna.post(cinemaApi.read, { phoneId });
  const video = cinema.success ? cinema.cinema.items[0]!.video : { url: '' };
  await anna.post(cinemaApi.start, { phoneId, video: { url: video.url } });
  expect(await olga.news()).toContainEqual({ type: 'CINEMA_START', data: { phoneId } });
  expect(await olga.post(cinemaApi.read, { phoneId })).toMatchObject({ cinema: { video: { url: video.url } } });
  expect(await anna.post(cinemaApi.start, { phoneId, video: { url: 'https://elsewhere.test' } })).toMatchObject({ reason: 'NOT_FOUND' });
  expect(await ben.post(cinemaApi.stop, { phoneId })).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await olga.post(cinemaApi.stop, { phoneId })).toMatchObject({ cinema: { video: null } });
});

test('a control changes how new calls ring', async ({ backend }) => {
  const anna = await caller(backend, 'anna');
  await backend.control('change', { kind: 'callSettings', id: 'calls', fields: { ringingTime: 10, isEmergency: true } });
  const reply = await anna.post(phoneApi.create, { chatId: withBen, eventId: null, phoneType: null, room: noRoom });
  expect(reply).toMatchObject({ phone: { isEmergency: true } });
  await expect.poll(async () => (await anna.chat())?.message).toBe('SYS_PHONE_MISSED');
});
