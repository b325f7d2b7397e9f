import { searchRelevanceApi } from '../../../src/repositories/search/search-relevance.api';
import { expect, test } from '../../fixtures';

test('a judgement is kept for one search text, and for who has made it', async ({ backend }) => {
  const [anna, ben] = [await backend.as('anna'), await backend.as('ben')];
  const read = async (user: typeof anna, searchTerm: string) => {
    const request = { orgId: 'expo', searchRelevanceType: 'VENDOR', searchTerm, resultIds: ['exhibitor1', 'exhibitor2'] } as const;
    const reply = await backend.post(searchRelevanceApi.readMulti, request, user);
    return reply.success && reply.foundById;
  };
  const judgement = { searchRelevanceId: 'VENDOR:exhibitor1:leise', relevance: 'RELEVANT', reason: 'They are quiet' } as const;
  expect(await backend.post(searchRelevanceApi.upsert, { orgId: 'expo', ...judgement }, anna)).toMatchObject({ success: true });
  expect(await read(anna, ' Leise')).toEqual({ exhibitor1: judgement });
  expect([await read(anna, 'laut'), await read(ben, 'leise')]).toEqual([{}, {}]);
});
