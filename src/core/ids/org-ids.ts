import { CompositeId, compositeId, orgPartId } from './composite-id';

export class OrgAccountId extends orgPartId('OrgAccountId', 'accountId') {}
export class OrgAnalyticsId extends orgPartId('OrgAnalyticsId', 'analyticsId') {}
export class OrgAnonConfigId extends orgPartId('OrgAnonConfigId', 'anonConfigId') {}
export class OrgApiClientId extends orgPartId('OrgApiClientId', 'apiClientId') {}
export class OrgBookingId extends orgPartId('OrgBookingId', 'bookingId') {}
export class OrgCatalogId extends orgPartId('OrgCatalogId', 'catalogId') {}
export class OrgConnectionId extends orgPartId('OrgConnectionId', 'connectionId') {}
export class OrgEmailId extends orgPartId('OrgEmailId', 'emailId') {}
export class OrgEventId extends orgPartId('OrgEventId', 'eventId') {}
export class OrgFavoriteId extends orgPartId('OrgFavoriteId', 'key') {}
export class OrgFileId extends orgPartId('OrgFileId', 'fileId') {}
export class OrgFormatId extends orgPartId('OrgFormatId', 'formatId') {}
export class OrgInviteId extends orgPartId('OrgInviteId', 'inviteId') {}
export class OrgLivestreamId extends orgPartId('OrgLivestreamId', 'livestreamId') {}
export class OrgMapFeatureId extends orgPartId('OrgMapFeatureId', 'mapFeatureId') {}
export class OrgMapLayerId extends orgPartId('OrgMapLayerId', 'mapLayerId') {}
export class OrgMapMarkerId extends orgPartId('OrgMapMarkerId', 'mapMarkerId') {}
export class OrgPageId extends orgPartId('OrgPageId', 'pageId') {}
export class OrgPerkId extends orgPartId('OrgPerkId', 'perkId') {}
export class OrgPostId extends orgPartId('OrgPostId', 'postId') {}
export class OrgProfileId extends orgPartId('OrgProfileId', 'profileId') {}
export class OrgRoomId extends orgPartId('OrgRoomId', 'roomId') {}
export class OrgSpotId extends orgPartId('OrgSpotId', 'spotId') {}
export class OrgTicketCategoryId extends orgPartId('OrgTicketCategoryId', 'ticketCategoryId') {}
export class OrgVendorId extends orgPartId('OrgVendorId', 'vendorId') {}
export class OrgVendorRoleId extends orgPartId('OrgVendorRoleId', 'vendorRoleId') {}

export class AgencyOrgId extends compositeId('AgencyOrgId', 'agencyId', 'orgId') {
  static addCommonAgencyId(agencyId: string, orgIds: readonly string[]): AgencyOrgId[] {
    return orgIds.map((orgId) => AgencyOrgId.make(agencyId, orgId));
  }
}

export class AgencyEmailId extends compositeId('AgencyEmailId', 'agencyId', 'emailId') {}

export class ProfileFileId extends compositeId('ProfileFileId', 'profileId', 'fileId') {}

export class OrgTicketId extends compositeId('OrgTicketId', 'orgId', 'provider', 'ticketId') {}

export class OrgProductId extends compositeId('OrgProductId', 'orgId', 'catalogId', 'productId') {
  readonly orgCatalogId = OrgCatalogId.make(this.orgId, this.catalogId);
}

export class OrgSubMarkId extends compositeId('OrgSubMarkId', 'orgId', 'catalogId', 'subMarkId') {
  readonly orgCatalogId = OrgCatalogId.make(this.orgId, this.catalogId);

  static removeCommonOrgId(catalog: OrgCatalogId, ids: readonly OrgSubMarkId[]): string[] {
    return ids.map((id) => {
      assertSameParent(id, catalog, id.orgCatalogId);
      return id.subMarkId;
    });
  }

  static addCommonOrgId({ orgId, catalogId }: OrgCatalogId, subMarkIds: readonly string[]): OrgSubMarkId[] {
    return subMarkIds.map((subMarkId) => OrgSubMarkId.make(orgId, catalogId, subMarkId));
  }
}

export class OrgCraftId extends compositeId('OrgCraftId', 'orgId', 'vendorRoleId', 'craftId') {
  readonly orgRoleId = OrgVendorRoleId.make(this.orgId, this.vendorRoleId);

  static removeCommonOrgId(role: OrgVendorRoleId, ids: readonly OrgCraftId[]): string[] {
    return ids.map((id) => {
      assertSameParent(id, role, id.orgRoleId);
      return id.craftId;
    });
  }

  static addCommonOrgId({ orgId, vendorRoleId }: OrgVendorRoleId, craftIds: readonly string[]): OrgCraftId[] {
    return craftIds.map((craftId) => OrgCraftId.make(orgId, vendorRoleId, craftId));
  }
}

/** A map layer, or the place of one exhibitor on it. */
export class OrgMapLayerVendorId extends CompositeId {
  private static readonly instances = new Map<string, OrgMapLayerVendorId>();
  readonly kind = 'OrgMapLayerVendorId';

  private constructor(
    unique: string,
    readonly orgMapLayerId: OrgMapLayerId,
    readonly vendorId?: string,
  ) {
    super(unique);
  }

  static make(orgMapLayerId: OrgMapLayerId, vendorId?: string): OrgMapLayerVendorId {
    const unique = vendorId === undefined ? `${orgMapLayerId}` : `${orgMapLayerId}-${vendorId}`;
    const known = this.instances.get(unique) ?? new OrgMapLayerVendorId(unique, orgMapLayerId, vendorId);
    this.instances.set(unique, known);
    return known;
  }
}

function assertSameParent<P extends CompositeId & { readonly orgId: string }>(id: CompositeId, expected: P, actual: P): void {
  if (actual.orgId !== expected.orgId) throw new Error(`org id mismatch: ${id}`);
  if (actual !== expected) throw new Error(`catalog id mismatch: ${id}`);
}
