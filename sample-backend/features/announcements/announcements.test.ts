/*
 * Follows one announcement from the refused attempts through its delivery to the chat of a
 * participant and the inbox of the sender. The call that adds it replies before anything is
 * delivered, so the test polls the progress until it is complete and reads the chat only then.
 */
import { announcementApi } from '../../../src/repositories/announcement/announcement.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { unreadApi } from '../../../src/repositories/unread/unread.api';
import { expect, test } from '../../fixtures';

test('an announcement reaches each participant once, from the organiser who has sent it', async ({ backend }) => {
  const [olga, anna] = [await backend.as('olga'), await backend.as('anna')];
  const text = 'The doors open at eight.';
  const announcement = { orgId: 'expo', blurbType: 'TEXT', preview: text, fulltext: null } as const;
  expect(await backend.post(announcementApi.add, announcement, anna)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(announcementApi.add, { ...announcement, preview: ' \n' }, olga)).toMatchObject({ reason: 'BAD_REQUEST' });

  const added = await backend.post(announcementApi.add, announcement, olga);
  if (!added.success) throw new Error(added.reason);
  const { blurbId } = added;
  const progress = (headers: typeof olga) => backend.post(announcementApi.progress, { orgId: 'expo', blurbId }, headers);
  // Nothing has been sent at this point, because the delivery pauses for a second before its first
  // part.
  expect(await progress(olga)).toMatchObject({ progress: { orgId: 'expo', blurbId, numSent: 0, isComplete: false } });
  expect(await progress(anna)).toMatchObject({ reason: 'FORBIDDEN' });
  await expect.poll(() => progress(olga)).toMatchObject({ progress: { isComplete: true } });

  const page = { chatId: 'PAIR-anna-olga', cursor: null, blurbType: null, limit: 20 };
  const read = await backend.post(chatApi.blurbs, page, anna);
  // The comparison below covers the whole list: a second copy would give olga twice, and a failed
  // read gives an empty list.
  const received = read.success ? read.chat.blurbs.filter(({ preview }) => preview === text) : [];
  expect(received.map(({ accountId }) => accountId)).toEqual(['olga']);

  // In the inbox of who has sent it, the chat stays where it was.
  const { chatId } = page;
  const listed = await backend.post(chatApi.list, { cursor: null, since: null, limit: 500 }, olga);
  const sortTimeIf = listed.success && listed.chats.find((it) => it.chatId === chatId)?.sortTime;
  const state = await backend.post(unreadApi.read, { chatIdList: [chatId] }, olga);
  // While the chat's own time equals `sortTimeIf`, the inbox sorts it by `sortTimeThen` instead.
  // The 0 is what the delivery falls back to when it finds no chat yet.
  expect(state).toMatchObject({ unreadById: { [chatId]: { model: { sortTimeIf, sortTimeThen: 0 } } } });
});
