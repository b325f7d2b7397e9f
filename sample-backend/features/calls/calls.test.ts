import { channelApi } from '../../../src/core/push/channel.api';
import type { Call } from '../../../src/core/requests/call';
import { HOUR, SECOND } from '../../../src/core/time/time-units';
import { blockApi } from '../../../src/repositories/block/block.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { cinemaApi, phoneApi, phoneTrackApi } from '../../../src/repositories/phone/phone.api';
import { clock, expect, SampleBackend, test } from '../../fixtures';
import { claimsIn } from '../../server/tokens';

const withBen = 'PAIR-anna-ben';
const noRoom = { orgId: null, profileId: null, videoId: null };

/** Somebody who calls and is called. */
async function caller(backend: SampleBackend, name: string) {
  const headers = await backend.as(name);
  const post = <Req extends object, Rep extends object, R extends string>(call: Call<Req, Rep, string, R>, request: NoInfer<Req>) =>
    backend.post(call, request, headers);
  const news = async () => (await post(channelApi.heartbeat, { progressId: '' })).channel ?? [];
  await news();
  /** What becomes of the call, or why it is refused. */
  const send = async (call: typeof phoneApi.join | typeof phoneApi.hangup, phoneId: string) => {
    const reply = await post(call as typeof phoneApi.hangup, { phoneId });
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
      return reply.success ? { message: reply.chat.blurbs[0]?.blurbType, phoneId: reply.chat.phoneId } : undefined;
    },
    members: async (phoneId: string) => {
      const reply = await post(phoneTrackApi.list, { phoneId });
      return reply.success ? reply.members.map((it) => it.profileId) : reply.reason;
    },
  };
}
type Person = Awaited<ReturnType<typeof caller>>;

const all = (backend: SampleBackend, ...names: readonly string[]) => Promise.all(names.map((it) => caller(backend, it)));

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
      const [anna, ben] = (await all(backend, 'anna', 'ben')) as [Person, Person];
      const id = await anna.call();
      expect(await ben.news()).toContainEqual({ type: 'PHONE_CHANGE', data: { phoneId: id } });
      expect([await anna.sees(id), await ben.sees(id), (await ben.chat())?.phoneId]).toEqual(['RINGING', 'RINGING', id]);
      await happens(anna, ben, id);
      expect([await anna.sees(id), await ben.sees(id), await ben.chat()]).toEqual([state, state, { message, phoneId: null }]);
      expect(await ben.join(id)).toBe('EXPIRED');
    });
});
