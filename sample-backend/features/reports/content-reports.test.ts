/*
 * Checks who and what can be reported, as Anna, against the chats, profiles and posts of the
 * sample data. Each refusal has its own reason: what does not exist is NOT_FOUND, a chat of others
 * is FORBIDDEN, and content of the caller is a BAD_REQUEST.
 */
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { contentReportApi, type ReportedContent } from '../../../src/repositories/content-report/content-report.api';
import { expect, test } from '../../fixtures';

test('takes reports about what the caller can read, but not about the caller', async ({ backend }) => {
  const anna = await backend.as('anna');
  const report = async (content: ReportedContent) => {
    const reply = await backend.post(contentReportApi.add, { content, violation: 'SPAM', message: '' }, anna);
    // Gives true or the reason of the refusal, so that the outcomes can be compared as one list in
    // the order of the calls.
    return reply.success || reply.reason;
  };
  const inChat = (chatId: string) => ({ chatId, blurbId: 'message0' });
  expect([
    await report(inChat('PAIR-anna-person2')), // written by the other person
    await report({ ...inChat('PAIR-anna-person2'), blurbId: 'message1' }),
    await report({ ...inChat('PAIR-anna-person2'), blurbId: 'nothing' }),
    await report(inChat('PAIR-ben-vera')),
    await report({ orgId: 'expo', profileId: 'benPrf' }),
    await report({ orgId: 'expo', profileId: 'annaPrf' }),
    await report({ orgId: 'expo', profileId: 'nobody' }),
    await report({ orgId: 'expo', postId: 'post0' }),
    await report({ orgId: 'expo', postId: 'nothing' }),
  ]).toEqual([true, 'BAD_REQUEST', 'NOT_FOUND', 'FORBIDDEN', true, 'BAD_REQUEST', 'NOT_FOUND', true, 'NOT_FOUND']);

  const [chatId, ben] = ['PAIR-anna-ben', await backend.as('ben')];
  const blurb = { blurbType: 'TEXT', preview: 'You fool!', fulltext: null } as const;
  await backend.post(chatApi.addBlurb, { chatId, progressId: '1', blurb }, ben);
  // The test does not know the id of Ben's message, so it reads it back from the chat before he
  // deletes it.
  const read = await backend.post(chatApi.blurbs, { chatId, cursor: null, blurbType: null, limit: 1 }, anna);
  const insult = { chatId, blurbId: (read.success && read.chat.blurbs[0]?.blurbId) || '' };
  expect(await backend.post(chatApi.deleteBlurb, insult, ben)).toMatchObject({ success: true });
  // The report must still find Ben as the author after the deletion.
  expect(await report(insult)).toBe(true);
});
