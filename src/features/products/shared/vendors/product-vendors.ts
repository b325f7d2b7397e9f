import type { OrgVendorId } from '@core/ids/org-ids';
import { type LinkedVendorView, linkedVendorView } from '@features/exhibitors/shared/small-card/vendor-small-card-view';
import type { VendorRole } from '@repositories/organization/vendor-role';
import type { VendorProjection } from '@repositories/vendor/vendor.service';

/** Opens the page of an exhibitor, by `VendorLibRouteService.gotoDetail`. */
export interface VendorClickEvent {
  readonly type: 'VENDOR_CLICK';
  readonly orgVendorId: OrgVendorId;
  readonly vendorRole: VendorRole;
}

/** The exhibitors of a product that the user may see, in the product's order. */
export function productVendors(vendors: readonly (VendorProjection | undefined)[]): readonly LinkedVendorView[] {
  return vendors.flatMap((vendor) => (vendor?.isNormal() ? linkedVendorView(vendor) : []));
}
