import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { OrgProfileJson } from '../org-profile/org-profile.api';
import type { JoinOrgAuthJson } from '../organization/organization.api';
import type { TrivialOrder } from '../organization/organization-model';
import type { SubMarksJson } from '../organization/tag-select/tag-select.api';
import type { VendorRole } from '../organization/vendor-role';
import type { VendorCraftsJson } from '../vendor/vendor-model';
import type { VendorJson } from '../vendor/vendor.api';

/** A search query for a directory. Omitted fields do not narrow the results. */
interface DirectoryQuery {
  /** The number of results per page. */
  readonly limit?: number;
  readonly text?: string;
  /** The order of results that match equally well. */
  readonly trivialOrder?: ReturnType<typeof TrivialOrder.toJson>;
}

export interface ProductSearchQuery extends DirectoryQuery {
  /** The first letter of the name, or ALL. */
  readonly initial?: string;
  /** Each result has one of these. */
  readonly marks?: readonly string[];
  /** Results with these come first. */
  readonly optionalMarks?: readonly string[];
  readonly subMarks?: readonly SubMarksJson[];
}

export interface VendorSearchQuery extends ProductSearchQuery {
  readonly role?: ReturnType<typeof VendorRole.toJson> | null;
  /** Sponsor and exhibitor categories; a result belongs to at least one of them. */
  readonly sponsors?: readonly string[];
  readonly exhibitors?: readonly string[];
  readonly subjects?: readonly string[];
  readonly crafts?: readonly VendorCraftsJson[];
  readonly countries?: readonly string[];
}

/** Finds exhibitors by their admins, staff or booth. Only the given fields are sent. */
export interface VendorLookup {
  readonly limit?: number;
  /** Exhibitors that both this account and the user may edit. */
  readonly admin?: string;
  /** Those with this profile among their staff. */
  readonly staff?: string;
  /** Those at the booth of this exhibitor. */
  readonly main?: string;
  /** Those that participants may name as their company. */
  readonly isSelfSelect?: boolean;
}

export interface OrgProfileSearchQuery extends DirectoryQuery {
  readonly onlyParticipants?: boolean;
  /** Moderators included. */
  readonly onlySpeakers?: boolean;
  readonly onlyHighlight?: boolean;
  readonly categories?: readonly string[];
  /** Finds people who offer or seek these keywords. */
  readonly keywords?: readonly string[];
  /** What the user offers and seeks: finds people who seek these `skills` or offer what the user is `seeking`. */
  readonly skills?: readonly string[];
  readonly seeking?: readonly string[];
  readonly geo?: { readonly countries: readonly string[]; readonly regions: readonly string[] };
}

const emptyQuery = { limit: 50, text: '', trivialOrder: 'ALPHABETIC' } as const;

/** A search sends every field. These are the defaults for fields that the caller leaves out. */
export const emptyProductSearchQuery: Required<ProductSearchQuery> = {
  ...emptyQuery,
  initial: 'ALL',
  marks: [],
  optionalMarks: [],
  subMarks: [],
};

export const emptyVendorSearchQuery: Required<VendorSearchQuery> = {
  ...emptyProductSearchQuery,
  role: null,
  sponsors: [],
  exhibitors: [],
  subjects: [],
  crafts: [],
  countries: [],
};

export const emptyProfileQuery: Required<OrgProfileSearchQuery> = {
  ...emptyQuery,
  onlyParticipants: false,
  onlySpeakers: false,
  onlyHighlight: false,
  categories: [],
  keywords: [],
  skills: [],
  seeking: [],
  geo: { countries: [], regions: [] },
};

/** The whole query. A field that is `undefined` counts as left out. */
export function withDefaults<Q extends object>(empty: Q, query: Partial<NoInfer<Q>>): Q {
  return { ...empty, ...Object.fromEntries(Object.entries(query).filter(([, value]) => value !== undefined)) };
}

/** How much of a result's score comes from what. Only developers change it. */
export interface SearchConfigJson {
  readonly mark: { readonly optional: number };
}

export interface PageRequest {
  readonly orgId: string;
  /** `null` for the first page. */
  readonly cursor: string | null;
}

interface Configured {
  /** Without it, the backend decides. */
  readonly config?: SearchConfigJson;
}

interface PageReply {
  /** If absent, a cursor means that there is another page. */
  readonly more?: boolean;
  readonly cursor?: string | null;
}

interface Hit {
  /** How well it matches. */
  readonly score: number;
}

interface SubMarkConfigJson {
  readonly catalogId: string;
  readonly subMarkConfigId: string;
}

/** A hit can be an id alone. With the configurations of tags by which the directory can be narrowed. */
interface VendorReply extends PageReply {
  readonly results: readonly (Hit & (VendorJson | { readonly vendorId: string; readonly name?: undefined }))[];
  readonly subMarkConfig?: readonly SubMarkConfigJson[];
  readonly craftConfig?: readonly { readonly vendorRoleId: string; readonly craftConfigId: string }[];
}

interface ProductReply extends PageReply {
  readonly results: readonly (Hit & { readonly productId: string })[];
  readonly subMarks?: readonly SubMarkConfigJson[];
}

export type ProfilesReply = PageReply & { readonly profiles: readonly OrgProfileJson[] };

/** The score is from 0 to 100. */
type MatchJson = OrgProfileJson & Hit;

const SearchVendorReason = reasonEnum('SearchVendorReason');
const SearchOrgProfileReason = reasonEnum('SearchOrgProfileReason');

export const searchApi = {
  vendors: call<Required<VendorSearchQuery> & PageRequest & Configured & { readonly auth?: JoinOrgAuthJson }, VendorReply>()({
    url: '/api/v2/vendor/search',
    log: 'Search vendors',
    reasonEnum: SearchVendorReason,
    payload: ['results'],
  }),
  vendorQuery: call<
    VendorLookup & PageRequest & { readonly limit: number; readonly auth?: JoinOrgAuthJson },
    PageReply & { readonly vendors: readonly VendorJson[] }
  >()({ url: '/api/v1/vendor/search', log: 'Query vendors', reasonEnum: SearchVendorReason, payload: ['vendors'] }),
  products: call<Required<ProductSearchQuery> & PageRequest & Configured & { readonly catalogId: string }, ProductReply>()({
    url: '/api/v1/product/search',
    log: 'Search products',
    reasonEnum: reasonEnum('SearchProductReason'),
    payload: ['results'],
  }),
  profiles: call<Required<OrgProfileSearchQuery> & PageRequest, ProfilesReply>()({
    url: '/api/v2/org/profile/search',
    log: 'Search org profiles',
    reasonEnum: SearchOrgProfileReason,
    payload: ['profiles'],
  }),
  profilesV1: call<Required<OrgProfileSearchQuery> & PageRequest, ProfilesReply>()({
    url: '/api/v1/org/profile/search',
    log: 'Search org profiles',
    reasonEnum: SearchOrgProfileReason,
    payload: ['profiles'],
  }),
  /** The cursor of the first page is the empty string. */
  participants: call<{ readonly orgId: string; readonly limit: number; readonly cursor: string }, ProfilesReply>()({
    url: '/api/v2/org/profile/list',
    log: 'List org profiles',
    reasonEnum: reasonEnum('ListOrgProfileReason'),
    payload: ['profiles'],
  }),
  /** Those whose profiles fit the user's own, best first. */
  matches: call<{ readonly orgId: string }, { readonly profiles: readonly MatchJson[] }>()({
    url: '/api/v1/org/profile/match',
    log: 'List matching org profiles',
    reasonEnum: reasonEnum('MatchOrgProfileReason'),
    payload: ['profiles'],
  }),
};
