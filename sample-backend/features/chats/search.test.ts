/*
 * Tests the search through chat messages and the view of a hit among its neighbours, both over the
 * sample backend. Each test signs its accounts in, mostly writes its own messages with rare words
 * such as "zeppelin", and then compares what different accounts find. Hits depend on who asks: the
 * same query can succeed for one account and find nothing for another.
 */
import { blockApi } from '../../../src/repositories/block/block.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { chatSearchApi } from '../../../src/repositories/chat-search/chat-search.api';
import { expect, type SampleBackend, test } from '../../fixtures';

const chatId = 'PAIR-anna-ben';

async function user(backend: SampleBackend, name: string) {
  const headers = await backend.as(name);
  return {
    headers,
    // The text serves as progressId too, so the messages of one test should differ in their text.
    write: (text: string, to = chatId) =>
      backend.post(
        chatApi.addBlurb,
        { chatId: to, progressId: text, blurb: { blurbType: 'TEXT', preview: text, fulltext: null } },
        headers,
      ),
    // Brings success and refusal into one shape, so that tests can read blurbs and cursor without
    // a check. The cursor of a successful reply overrides the null before it.
    search: async (query: string, cursor: string | null = null, inChat: string | null = null) => {
      const reply = await backend.post(chatSearchApi.search, { chatId: inChat, query, cursor }, headers);
      return reply.success ? { cursor: null, ...reply } : { blurbs: [], cursor: null, reason: reply.reason };
    },
    context: (id: string, blurbId: string) => backend.post(chatSearchApi.context, { chatId: id, blurbId, query: '' }, headers),
  };
}

test('finds all words of a query without regard to accents and case, in the chats of the caller only', async ({ backend }) => {
  const [anna, ben, vera] = [await user(backend, 'anna'), await user(backend, 'ben'), await user(backend, 'vera')];
  await anna.write('Zoë waits in the *Große* Straße <b>7</b> & brings sandwiches');
  for (const { search } of [anna, ben]) {
    // The words come in another order than in the message, and ß matches ss. The asterisks are
    // markup and vanish from the snippet, whereas tags that somebody has typed are shown as
    // escaped text.
    const { blurbs } = await search('STRASSE zoe grosse');
    expect(blurbs.map((it) => it.snippet)).toEqual([
      '<span><b>Zoë</b> waits in the <b>Große</b> <b>Straße</b> &lt;b&gt;7&lt;/b&gt; &amp; brings sandwiches</span>',
    ]);
  }
  expect((await vera.search('sandwiches')).blurbs).toEqual([]);
  expect(await vera.search('sandwiches', null, chatId)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await anna.search(' ')).toMatchObject({ reason: 'BAD_REQUEST' });
  // One word that is missing is enough to rule a message out.
  expect((await anna.search('sandwiches zeppelin')).blurbs).toEqual([]);
});

test('finds nothing of an event that was switched off', async ({ backend }) => {
  const anna = await user(backend, 'anna');
  const chats = async () => [...new Set((await anna.search('street')).blurbs.map((it) => it.chatId))];
  const inSession = 'LECTURE-expo-session1';
  expect(await chats()).toContain(inSession);
  await backend.control('change', { kind: 'event', id: 'expo', fields: { isDisabled: true } });
  expect(await chats()).not.toContain(inSession);
  expect((await anna.search('loudspeaker')).blurbs).not.toEqual([]); // a group stays
});

test('pages its hits, the latest first, and cuts a long message before the match', async ({ backend }) => {
  const anna = await user(backend, 'anna');
  // Makes 21 messages, one more than a page holds, each longer than the last.
  for (let i = 0; i < 21; i++) await anna.write(`${'a word or two, '.repeat(i)}then zeppelin ${i}`);
  const first = await anna.search('zeppelin');
  const second = await anna.search('zeppelin', first.cursor);
  expect([first.blurbs.length, second.blurbs.length, second.cursor]).toEqual([20, 1, null]);
  // The match is at 20 × 15 + 5 = 305. The snippet starts after the first space from 265 on, at
  // 270, which leaves two of the repetitions. In the last hit the match is at 5, so nothing is
  // cut.
  expect(first.blurbs[0]!.snippet).toBe('<span>…a word or two, a word or two, then <b>zeppelin</b> 20</span>');
  expect(second.blurbs[0]!.snippet).toBe('<span>then <b>zeppelin</b> 0</span>');
});

test('shows a message among its neighbours, unless it is gone or was kept from the caller', async ({ backend }) => {
  const [anna, ben, vera] = [await user(backend, 'anna'), await user(backend, 'ben'), await user(backend, 'vera')];
  await anna.write('before');
  await ben.write('zeppelin');
  await anna.write('after');
  const [hit] = (await anna.search('zeppelin')).blurbs;
  const context = await anna.context(chatId, hit!.blurbId);
  // The chat may hold older messages, of which up to 12 come before the hit, so only the last
  // three are compared.
  expect((context.success ? context.blurbs : []).slice(-3).map((it) => it.preview)).toEqual(['before', 'zeppelin', 'after']);
  expect(await vera.context(chatId, hit!.blurbId)).toMatchObject({ reason: 'FORBIDDEN' });

  await backend.post(chatApi.deleteBlurb, { chatId, blurbId: hit!.blurbId }, ben.headers);
  expect(await anna.context(chatId, hit!.blurbId)).toMatchObject({ reason: 'NOT_FOUND' });
  expect((await anna.search('zeppelin')).blurbs).toEqual([]);

  const blocked = { blockAccounts: ['ben'], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] };
  await backend.post(blockApi.update, blocked, anna.headers);
  await ben.write('airship');
  // Ben still finds his own message, but anna, who had blocked him before he wrote it, does not.
  expect([(await ben.search('airship')).blurbs.length, (await anna.search('airship')).blurbs.length]).toEqual([1, 0]);
});
