import {
  searchRelevanceId as relevanceIdOf,
  SearchRelevance,
  searchRelevanceApi,
  SearchRelevanceType,
} from '../../../src/repositories/search/search-relevance.api';
import { rightsOf } from '../../records/event-access';
import { type Caller, on, refuse } from '../../server/protocol';

/** How well a search result fits, in the judgement of one account. */
export interface StoredRelevance {
  /** As `storedId` makes it. */
  readonly id: string;
  readonly orgId: string;
  readonly searchRelevanceId: string;
  readonly relevance: ReturnType<typeof SearchRelevance.toJson>;
  readonly reason: string;
}

function storedId({ account }: Caller, orgId: string, searchRelevanceId: string): string {
  return [orgId, account.id, searchRelevanceId].join(' ');
}

on(searchRelevanceApi.readMulti, ['LOGIN'], ({ orgId, searchRelevanceType, searchTerm, resultIds }, caller) => {
  if (!rightsOf(caller, orgId).isMember) return refuse('FORBIDDEN');
  const found = resultIds.flatMap((resultId) => {
    const id = relevanceIdOf(SearchRelevanceType.getValue(searchRelevanceType), resultId, searchTerm);
    const { relevance, reason } = caller.world.searchRelevance.get(storedId(caller, orgId, id)) ?? {};
    return relevance && reason ? [[resultId, { searchRelevanceId: id, relevance, reason }] as const] : [];
  });
  return { foundById: Object.fromEntries(found) };
});

on(searchRelevanceApi.upsert, ['LOGIN'], ({ orgId, searchRelevanceId, relevance, reason }, caller) => {
  if (!rightsOf(caller, orgId).isMember) return refuse('FORBIDDEN');
  if (!SearchRelevance.getValueOrUndefined(relevance) || !reason.trim()) return refuse('BAD_REQUEST');
  const id = storedId(caller, orgId, searchRelevanceId);
  caller.world.searchRelevance.set(id, { id, orgId, searchRelevanceId, relevance, reason });
  return {};
});
