import { contentReportApi, type ReportedContent } from '../../../src/repositories/content-report/content-report.api';
import { expect, test } from '../../fixtures';

test('takes reports about what the caller can read, but not about the caller', async ({ backend }) => {
  const anna = await backend.as('anna');
  const report = async (content: ReportedContent) => {
    const reply = await backend.post(contentReportApi.add, { content, violation: 'SPAM', message: '' }, anna);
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
});
