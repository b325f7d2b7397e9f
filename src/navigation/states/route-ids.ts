/*
 * Maps the name of an id to a function that makes it from the parameters of a route, or returns
 * undefined if a part is absent, so callers need not know which parameters make up which id.
 */
import {
  OrgCatalogId,
  OrgEventId,
  OrgFormatId,
  OrgMapLayerId,
  OrgPageId,
  OrgPostId,
  OrgProductId,
  OrgProfileId,
  OrgVendorId,
} from '@core/ids/org-ids';
import type { RouteParams } from './route-state';

/** Builds each kind of id from a route's parameters, if all the parameters it needs are present. */
export const routeIds = {
  // The test is for truthiness, so an empty string counts as missing too.
  orgCatalogId: ({ orgId, catalogId }) => (orgId && catalogId ? OrgCatalogId.make(orgId, catalogId) : undefined),
  orgEventId: ({ orgId, eventId }) => (orgId && eventId ? OrgEventId.make(orgId, eventId) : undefined),
  orgFormatId: ({ orgId, formatId }) => (orgId && formatId ? OrgFormatId.make(orgId, formatId) : undefined),
  orgMapLayerId: ({ orgId, mapLayerId }) => (orgId && mapLayerId ? OrgMapLayerId.make(orgId, mapLayerId) : undefined),
  orgPageId: ({ orgId, pageId }) => (orgId && pageId ? OrgPageId.make(orgId, pageId) : undefined),
  orgPostId: ({ orgId, postId }) => (orgId && postId ? OrgPostId.make(orgId, postId) : undefined),
  // A product is identified within its catalog: `{ orgId: 'o', productId: 'p' }` gives undefined,
  // because `catalogId` is absent.
  orgProductId: ({ orgId, catalogId, productId }) =>
    orgId && catalogId && productId ? OrgProductId.make(orgId, catalogId, productId) : undefined,
  orgProfileId: ({ orgId, profileId }) => (orgId && profileId ? OrgProfileId.make(orgId, profileId) : undefined),
  orgVendorId: ({ orgId, vendorId }) => (orgId && vendorId ? OrgVendorId.make(orgId, vendorId) : undefined),
} satisfies Record<string, (params: RouteParams) => unknown>;
