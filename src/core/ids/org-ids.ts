import { compositeId, orgPartId } from './composite-id';

export class OrgAccountId extends orgPartId('OrgAccountId', 'accountId') {}
export class OrgAnalyticsId extends orgPartId('OrgAnalyticsId', 'analyticsId') {}
export class OrgAnonConfigId extends orgPartId('OrgAnonConfigId', 'anonConfigId') {}
export class OrgBookingId extends orgPartId('OrgBookingId', 'bookingId') {}
export class OrgCatalogId extends orgPartId('OrgCatalogId', 'catalogId') {}
export class OrgConnectionId extends orgPartId('OrgConnectionId', 'connectionId') {}
export class OrgEmailId extends orgPartId('OrgEmailId', 'emailId') {}
export class OrgEventId extends orgPartId('OrgEventId', 'eventId') {}
export class OrgFileId extends orgPartId('OrgFileId', 'fileId') {}
export class OrgFormatId extends orgPartId('OrgFormatId', 'formatId') {}
export class OrgInviteId extends orgPartId('OrgInviteId', 'inviteId') {}
export class OrgLivestreamId extends orgPartId('OrgLivestreamId', 'livestreamId') {}
export class OrgMapFeatureId extends orgPartId('OrgMapFeatureId', 'mapFeatureId') {}
export class OrgMapLayerId extends orgPartId('OrgMapLayerId', 'mapLayerId') {}
export class OrgPageId extends orgPartId('OrgPageId', 'pageId') {}
export class OrgPerkId extends orgPartId('OrgPerkId', 'perkId') {}
export class OrgPostId extends orgPartId('OrgPostId', 'postId') {}
export class OrgProfileId extends orgPartId('OrgProfileId', 'profileId') {}
export class OrgProposalId extends orgPartId('OrgProposalId', 'proposalId') {}
export class OrgRoomId extends orgPartId('OrgRoomId', 'roomId') {}
export class OrgSpotId extends orgPartId('OrgSpotId', 'spotId') {}
export class OrgTicketCategoryId extends orgPartId('OrgTicketCategoryId', 'ticketCategoryId') {}
export class OrgVendorId extends orgPartId('OrgVendorId', 'vendorId') {}

export class AgencyOrgId extends compositeId('AgencyOrgId', 'agencyId', 'orgId') {}

export class AgencyEmailId extends compositeId('AgencyEmailId', 'agencyId', 'emailId') {}

export class ProfileFileId extends compositeId('ProfileFileId', 'profileId', 'fileId') {}

/** The file with which an exhibitor has answered an organiser's question. */
export class VendorAnswerFileId extends compositeId('VendorAnswerFileId', 'orgId', 'vendorId', 'customId') {}

export class OrgTicketId extends compositeId('OrgTicketId', 'orgId', 'provider', 'ticketId') {}

/** The file that the author of a proposal has uploaded for one of the form's fields. */
export class OrgProposalFileId extends compositeId('OrgProposalFileId', 'orgId', 'proposalId', 'customId') {}

export class OrgProductId extends compositeId('OrgProductId', 'orgId', 'catalogId', 'productId') {
  readonly orgCatalogId = OrgCatalogId.make(this.orgId, this.catalogId);
}

export class OrgSubMarkId extends compositeId('OrgSubMarkId', 'orgId', 'catalogId', 'subMarkId') {
  readonly orgCatalogId = OrgCatalogId.make(this.orgId, this.catalogId);
}

export class OrgCraftId extends compositeId('OrgCraftId', 'orgId', 'vendorRoleId', 'craftId') {}
