import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { VendorQueryService } from '@repositories/search/vendor-query.service';

@Injectable({ providedIn: 'root' })
export class StaffOfVendorsService {
  private readonly vendors = inject(VendorQueryService);

  /** The exhibitors that a person works for. */
  staffOfVendors({ orgId, profileId }: OrgProfileId) {
    // One search per person: a shared one would first emit the exhibitors of the person before.
    return this.vendors.queryBuilder(orgId, `vendor-staff ${profileId}`).start({ staff: profileId });
  }
}
