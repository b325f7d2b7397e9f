import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { searchText } from '@core/values/search-text';
import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** What kind of record a search has found. */
export const SearchRelevanceType = stringEnum('SearchRelevanceType', ['VENDOR']);
export type SearchRelevanceType = EnumValue<typeof SearchRelevanceType>;

/** How well a record fits the words by which it was found, in the judgement of a person. */
export const SearchRelevance = stringEnum('SearchRelevance', ['RELEVANT', 'PROBABLY_RELEVANT', 'MAYBE_RELEVANT', 'IRRELEVANT']);
export type SearchRelevance = EnumValue<typeof SearchRelevance>;

/** Identifies the judgement of one result for one search text. */
export function searchRelevanceId(type: SearchRelevanceType, resultId: string, searchTerm: string): string {
  return [SearchRelevanceType.toJson(type), resultId, searchText(searchTerm)].join(':');
}

interface Judgement {
  readonly searchRelevanceId: string;
  readonly relevance: ReturnType<typeof SearchRelevance.toJson>;
  readonly reason: string;
}

interface ReadRequest {
  readonly orgId: string;
  readonly searchRelevanceType: ReturnType<typeof SearchRelevanceType.toJson>;
  readonly searchTerm: string;
  readonly resultIds: readonly string[];
}

export const searchRelevanceApi = {
  /** What the user has said of these results, by their ids. */
  readMulti: call<ReadRequest, { readonly foundById: Readonly<Record<string, Judgement>> }>()({
    url: '/api/v1/search-relevance/read-multi',
    log: 'Read search relevance',
    reasonEnum: reasonEnum('ReadMultiSearchRelevanceReason'),
    payload: ['foundById'],
  }),
  upsert: call<{ readonly orgId: string } & Judgement>()({
    url: '/api/v1/search-relevance/upsert',
    log: 'update/insert search relevance',
    reasonEnum: reasonEnum('UpsertSearchRelevanceReason'),
  }),
};
