import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { searchBuilder } from '@core/store/incremental-search';
import { map } from 'rxjs';
import { OrgAccessAuthorizationService } from '../org-access/org-access-authorization.service';
import { VendorProjection, VendorService } from '../vendor/vendor.service';
import { emptyVendorQuery, searchApi, VendorQuery } from './search.api';

/** Finds exhibitors by their admins, staff or booth. The directory's search is `VendorSearchService`. */
@Injectable({ providedIn: 'root' })
export class VendorQueryService {
  private readonly http = inject(HttpApiCallService);
  private readonly access = inject(OrgAccessAuthorizationService);
  private readonly vendors = inject(VendorService);

  readonly queryBuilder = searchBuilder(
    (orgId: string, { limit = emptyVendorQuery.limit, ...query }: VendorQuery, cursor) =>
      this.http.post(searchApi.vendorQuery, { ...query, orgId, limit, cursor, auth: this.access.getAuth(orgId) }).pipe(
        map((reply) => {
          if (reply.success) return { ...reply, results: this.vendors.put(orgId, reply.vendors, reply) };
          // Whoever may not see the event's exhibitors administers none.
          return query.admin && reply.reason?.endsWith('.FORBIDDEN') ? { results: [] } : reply;
        }),
      ),
    (found: readonly VendorProjection[]) => this.vendors.current(found),
  );

  /** The exhibitors whose page an account may edit, as an admin or by an edit link. */
  administeredBy(orgId: string, admin: string) {
    return this.queryBuilder(orgId, 'own-exhibitors').start({ admin });
  }
}
