import type { OrgVendorId } from '@core/ids/org-ids';
import type { VendorRole } from '@repositories/organization/vendor-role';
import type { VendorProjection } from '@repositories/vendor/vendor.service';
import type { VendorSmallCardView } from './vendor-small-card.component';

/** An exhibitor whose row leads to their page. */
export interface LinkedVendorView extends VendorSmallCardView {
  readonly orgVendorId: OrgVendorId;
  readonly vendorRole: VendorRole;
}

export function linkedVendorView({ orgVendorId, primaryRole, name, photo, hall, booth }: VendorProjection): LinkedVendorView {
  return { orgVendorId, vendorRole: primaryRole, name, photo, hallAndBooth: [hall, booth].filter(Boolean).join(', ') };
}
