/*
 * Lists the requests that the search services send, so that a change in a URL or body shows up.
 * Each row gives the URL, a function that starts the call and the expected body.
 */
import { OrgCatalogId } from '@core/ids/org-ids';
import { get, orgId, quayline, wireFormat } from '../wire-format.testing';
import { OrgMatchService } from './org-match.service';
import { OrgProfileSearchService } from './org-profile-search.service';
import { ProductSearchService } from './product-search.service';
import { SearchRelevance } from './search-relevance.api';
import { SearchRelevanceService } from './search-relevance.service';
import { VendorQueryService } from './vendor-query.service';
import { VendorSearchService } from './vendor-search.service';

/**
 * The fields that several searches share on their first page. Rows spread them first, so a later
 * key wins, such as `limit: 5` for products.
 */
const search = { orgId, cursor: null, limit: 50, text: '', trivialOrder: 'ALPHABETIC' };
/**
 * What exhibitor and product searches have in common on top of that.
 */
const byMarks = { ...search, initial: 'ALL', marks: [], optionalMarks: [], subMarks: [] };

// The exhibitor search passes `text: undefined` and still expects an empty text, so defaults must
// also replace fields that are present but undefined. The lookup by admin sends only the given
// fields besides limit and cursor. The list of participants starts with an empty string as its
// cursor, where the other searches send `null`.
wireFormat([
  [
    '/api/v1/search-relevance/read-multi',
    () => get(SearchRelevanceService).vendor(quayline, 'boats'),
    { orgId, searchRelevanceType: 'VENDOR', searchTerm: 'boats', resultIds: ['quayline'] },
  ],
  [
    '/api/v1/search-relevance/upsert',
    () => get(SearchRelevanceService).save({ orgId, searchRelevanceId: '7', relevance: SearchRelevance.IRRELEVANT, reason: 'No boats' }),
    { orgId, searchRelevanceId: '7', relevance: 'IRRELEVANT', reason: 'No boats' },
  ],
  ['/api/v1/vendor/search', () => get(VendorQueryService).administeredBy(orgId, 'ann'), { orgId, limit: 50, cursor: null, admin: 'ann' }],
  [
    '/api/v2/vendor/search',
    () => get(VendorSearchService).searchBuilder(orgId, 'main').start({ text: undefined }),
    { ...byMarks, sponsors: [], exhibitors: [], subjects: [], crafts: [], countries: [], role: null },
  ],
  [
    '/api/v1/product/search',
    () => get(ProductSearchService).searchBuilder(OrgCatalogId.make(orgId, 'tools'), 'main').start({ limit: 5 }),
    { ...byMarks, catalogId: 'tools', limit: 5 },
  ],
  [
    '/api/v1/org/profile/search',
    () => get(OrgProfileSearchService).searchBuilder(orgId, 'main').start({}),
    {
      ...search,
      onlyParticipants: false,
      onlySpeakers: false,
      onlyHighlight: false,
      categories: [],
      keywords: [],
      seeking: [],
      skills: [],
      geo: { countries: [], regions: [] },
    },
  ],
  ['/api/v1/org/profile/match', () => get(OrgMatchService).orgMatchList(orgId).start({}), { orgId }],
  ['/api/v2/org/profile/list', () => get(OrgProfileSearchService).participants(orgId).start({}), { orgId, limit: 50, cursor: '' }],
]);
