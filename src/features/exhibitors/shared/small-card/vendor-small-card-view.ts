import type { OrgVendorId } from '@core/ids/org-ids';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { VendorRole } from '@repositories/organization/vendor-role';
import { hallAndBoothLabel } from '@repositories/vendor/hall-and-booth-label';
import type { VendorProjection } from '@repositories/vendor/vendor.service';
import type { VendorSmallCardView } from './vendor-small-card.component';

/** An exhibitor whose row leads to their page. */
export interface LinkedVendorView extends VendorSmallCardView {
  readonly orgVendorId: OrgVendorId;
  readonly vendorRole: VendorRole;
}

export function linkedVendorView(
  vendor: VendorProjection,
  organization: Pick<OrganizationModel, 'mapConfig'> | undefined,
): LinkedVendorView {
  const { orgVendorId, primaryRole, name, photo } = vendor;
  const place = organization && hallAndBoothLabel(vendor, organization);
  return { orgVendorId, vendorRole: primaryRole, name, photo, hallAndBooth: place?.label };
}
