import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { OrgProfileJson } from '../org-profile/org-profile.api';
import type { JoinOrgAuthJson } from '../organization/organization.api';
import type { TrivialOrder } from '../organization/organization-model';
import type { SubMarksJson } from '../organization/tag-select/tag-select.api';
import type { VendorRole } from '../organization/vendor-role';
import type { VendorCraftsJson } from '../vendor/vendor-model';
import type { VendorJson } from '../vendor/vendor.api';

/** What is asked of a directory. Whatever is left out does not narrow the results. */
interface DirectoryQuery {
  /** Results in a page; 50 unless given. */
  readonly limit?: number;
  readonly text?: string;
  /** The order of results that match equally well; ALPHABETIC unless given. */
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
  readonly role?: ReturnType<typeof VendorRole.toJson>;
  /** Categories; a result belongs to one of these or those. */
  readonly sponsors?: readonly string[];
  readonly exhibitors?: readonly string[];
  readonly subjects?: readonly string[];
  readonly crafts?: readonly VendorCraftsJson[];
  readonly countries?: readonly string[];
  /** Those that this account edits, and the user too. */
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
  /** Those of the people to find, whether they offer or seek it. */
  readonly keywords?: readonly string[];
  /** What the user offers and seeks: people are found who seek the one or offer the other. */
  readonly skills?: readonly string[];
  readonly seeking?: readonly string[];
  readonly geo?: { readonly countries: readonly string[]; readonly regions: readonly string[] };
}

export interface PageRequest {
  readonly orgId: string;
  /** `null` for the first page. */
  readonly cursor: string | null;
}

interface PageReply {
  /** In its absence, a cursor means that there is another page. */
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

/** With the configurations of tags by which the directory can be narrowed. */
interface VendorReply extends PageReply {
  readonly results: readonly (VendorJson & Hit)[];
  readonly subMarkConfig: readonly SubMarkConfigJson[];
  readonly craftConfig: readonly { readonly vendorRoleId: string; readonly craftConfigId: string }[];
}

interface ProductReply extends PageReply {
  readonly results: readonly (Hit & { readonly productId: string })[];
  readonly subMarks: readonly SubMarkConfigJson[];
}

export type ProfilesReply = PageReply & { readonly profiles: readonly OrgProfileJson[] };

const SearchOrgProfileReason = reasonEnum('SearchOrgProfileReason');

export const searchApi = {
  vendors: call<VendorSearchQuery & PageRequest & { readonly auth?: JoinOrgAuthJson }, VendorReply>()({
    url: '/api/v2/vendor/search',
    log: 'Search vendors',
    reasonEnum: reasonEnum('SearchVendorReason'),
    payload: ['results'],
  }),
  products: call<ProductSearchQuery & PageRequest & { readonly catalogId: string }, ProductReply>()({
    url: '/api/v1/product/search',
    log: 'Search products',
    reasonEnum: reasonEnum('SearchProductReason'),
    payload: ['results'],
  }),
  profiles: call<OrgProfileSearchQuery & PageRequest, ProfilesReply>()({
    url: '/api/v2/org/profile/search',
    log: 'Search org profiles',
    reasonEnum: SearchOrgProfileReason,
    payload: ['profiles'],
  }),
  profilesV1: call<OrgProfileSearchQuery & PageRequest, ProfilesReply>()({
    url: '/api/v1/org/profile/search',
    log: 'Search org profiles',
    reasonEnum: SearchOrgProfileReason,
    payload: ['profiles'],
  }),
  participants: call<PageRequest & { readonly limit?: number }, ProfilesReply>()({
    url: '/api/v2/org/profile/list',
    log: 'List org profiles',
    reasonEnum: reasonEnum('ListOrgProfileReason'),
    payload: ['profiles'],
  }),
};
