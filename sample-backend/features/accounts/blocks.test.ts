/*
 * Plays two accounts against the sample backend to pin down how a block looks from either side.
 * The blocked writer gets an ordinary answer, while the blocker does not see the text. The list is
 * filled, emptied and read through the same calls that the app uses.
 */
import { blockApi, type BlockMutation } from '../../../src/repositories/block/block.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { expect, test } from '../../fixtures';

/**
 * The tests spread their changes over this, so each names only the lists it fills.
 */
const none: BlockMutation = { blockAccounts: [], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] };

test('what a blocked person writes does not arrive, and they are not told', async ({ backend }) => {
  const [anna, ben] = [await backend.as('anna'), await backend.as('ben')];
  const chatId = 'PAIR-anna-ben';
  const block = (changes: Partial<BlockMutation>) => backend.post(blockApi.update, { ...none, ...changes }, anna);
  const write = (text: string) =>
    backend.post(chatApi.addBlurb, { chatId, progressId: text, blurb: { blurbType: 'TEXT', preview: text, fulltext: null } }, ben);
  const latest = async (headers: typeof anna) => {
    // The text could show up in two places, the newest blurb and the preview of the chat, so both
    // are compared.
    const reply = await backend.post(chatApi.blurbs, { chatId, cursor: null, blurbType: null, limit: 1 }, headers);
    return reply.success && [reply.chat.blurbs[0]?.preview, reply.chat.latest.preview];
  };

  expect(await block({ blockAccounts: ['ben'] })).toMatchObject({ accounts: [{ accountId: 'ben', isBlocked: true }], more: false });
  expect(await write('Hello?')).toMatchObject({ channel: [{ type: 'CHAT_PROGRESS' }, { type: 'CHAT_MESSAGE' }] });
  expect([await latest(ben), await latest(anna)]).toEqual([['Hello?', 'Hello?'], expect.not.arrayContaining(['Hello?'])]);
  expect(await block({ unblockAccounts: ['ben'] })).toMatchObject({ accounts: [] });
  await write('And now?');
  // The block is looked up when something is written, so the next message arrives as soon as it is
  // lifted.
  expect(await latest(anna)).toEqual(['And now?', 'And now?']);
});

test('anybody can be blocked, but not oneself, and only the owner sees the list', async ({ backend }) => {
  const [anna, ben] = [await backend.as('anna'), await backend.as('ben')];
  const block = (changes: Partial<BlockMutation>) => backend.post(blockApi.update, { ...none, ...changes }, anna);
  // The first id is the caller's own, the second belongs to no account or person. Both get the
  // same reason.
  expect([await block({ blockAccounts: ['anna'] }), await block({ blockProfiles: ['nobody'] })]).toMatchObject([
    { reason: 'NOT_FOUND' },
    { reason: 'NOT_FOUND' },
  ]);
  await block({ blockAccounts: ['nina', 'person46'], blockProfiles: ['person50Prf'] });
  const list = (headers: typeof anna) => backend.post(blockApi.list, { cursor: null, limit: 100 }, headers);
  expect(await list(anna)).toMatchObject({
    accounts: [{ accountId: 'nina' }, { accountId: 'person46' }],
    profiles: [{ profileId: 'person50Prf' }],
  });
  // Blocks of all accounts lie in one map, so this proves the filter by owner.
  expect(await list(ben)).toMatchObject({ accounts: [], profiles: [] });
  expect(await backend.post(blockApi.markSpam, { accountId: 'person46' }, anna)).toMatchObject({ success: true });
});
