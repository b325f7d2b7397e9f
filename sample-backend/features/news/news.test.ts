import { chatApi } from '../../../src/repositories/chat/chat.api';
import { postApi } from '../../../src/repositories/post/post.api';
import { expect, test } from '../../fixtures';

test('smoke', async ({ backend }) => {
  const anna = await backend.as('anna');
  console.log(JSON.stringify(await backend.post(postApi.list, { orgId: 'expo', limit: 100, cursor: '' }, anna)));
  console.log(JSON.stringify(await backend.post(postApi.read, { orgId: 'expo', postIdList: ['post0'], source: false }, anna)));
  expect(await backend.post(chatApi.blurbs, { chatId: 'POST-expo-post0', limit: 5, cursor: null, blurbType: null }, anna)).toMatchObject({
    success: true,
  });
});
