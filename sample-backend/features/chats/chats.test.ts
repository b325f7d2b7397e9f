import { channelApi } from '../../../src/core/push/channel.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { expect, test } from '../../fixtures';

const chatId = 'PAIR-anna-ben';

test('a text reaches the other side, and the sender learns its id', async ({ backend }) => {
  const [anna, ben] = [await backend.as('anna'), await backend.as('ben')];
  const text = { chatId, progressId: 'p1', blurb: { blurbType: 'TEXT', preview: 'Hello', fulltext: null } } as const;
  await backend.post(channelApi.heartbeat, { progressId: '' }, ben);
  const sent = await backend.post(chatApi.addBlurb, text, anna);
  expect(sent.channel).toMatchObject([
    { type: 'CHAT_PROGRESS', data: { chatId, progressId: 'p1' } },
    { type: 'CHAT_MESSAGE', data: { chatId, blurb: { preview: 'Hello' } } },
  ]);
  const heartbeat = await backend.post(channelApi.heartbeat, { progressId: '' }, ben);
  expect(heartbeat.channel).toMatchObject([{ type: 'CHAT_MESSAGE', data: { chatId, blurb: { accountId: 'anna', preview: 'Hello' } } }]);
  expect(await backend.post(chatApi.list, { cursor: null, since: null, limit: 1 }, ben)).toMatchObject({
    chats: [{ chatId, latest: { preview: 'Hello' } }],
  });
  expect(await backend.post(chatApi.blurbs, { chatId, cursor: null, blurbType: null, limit: 2 }, ben)).toMatchObject({
    chat: { more: true, blurbs: [{}, { preview: 'Hello' }] },
  });
});
