import { inject, Injectable } from '@angular/core';
import { OrgCraftId, OrgSubMarkId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { searchBuilder } from '@core/store/incremental-search';
import { map } from 'rxjs';
import { OrgAccessAuthorizationService } from '../org-access/org-access-authorization.service';
import { VendorProjection, VendorService } from '../vendor/vendor.service';
import { emptyVendorQuery, searchApi, VendorSearchQuery, withDefaults } from './search.api';

/** Finds exhibitors and sponsors. */
@Injectable({ providedIn: 'root' })
export class VendorSearchService {
  private readonly http = inject(HttpApiCallService);
  private readonly access = inject(OrgAccessAuthorizationService);
  private readonly vendors = inject(VendorService);

  readonly searchBuilder = searchBuilder(
    (orgId: string, query: VendorSearchQuery, cursor) =>
      this.http.post(searchApi.vendors, { ...withDefaults(emptyVendorQuery, query), orgId, cursor, auth: this.access.getAuth(orgId) }).pipe(
        map((reply) => {
          if (!reply.success) return undefined;
          const subMarks = (reply.subMarkConfig ?? []).map((it) => OrgSubMarkId.make(orgId, it.catalogId, it.subMarkConfigId));
          const crafts = (reply.craftConfig ?? []).map((it) => OrgCraftId.make(orgId, it.vendorRoleId, it.craftConfigId));
          return { ...reply, results: this.vendors.put(orgId, reply.results, reply), offered: { subMarks, crafts } };
        }),
      ),
    (found: readonly VendorProjection[]) => this.vendors.current(found),
  );

  main(orgId: string) {
    return this.searchBuilder(orgId, 'main');
  }
}
