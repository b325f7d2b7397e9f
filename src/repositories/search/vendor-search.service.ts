import { inject, Injectable } from '@angular/core';
import { OrgCraftId, OrgSubMarkId, OrgVendorId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { IncrementalSearch } from '@core/store/incremental-search';
import { memoizeSelector } from '@core/store/memoize-selector';
import { map } from 'rxjs';
import { OrgAccessAuthorizationService } from '../org-access/org-access-authorization.service';
import { VendorService } from '../vendor/vendor.service';
import { searchApi, VendorSearchQuery } from './search.api';

/** Finds exhibitors and sponsors; those found are in the store. */
@Injectable({ providedIn: 'root' })
export class VendorSearchService {
  private readonly http = inject(HttpApiCallService);
  private readonly access = inject(OrgAccessAuthorizationService);
  private readonly vendors = inject(VendorService);

  /** Each screen has a search of its own name: `searchBuilder(orgId, 'program-search').start({ text })`. */
  readonly searchBuilder = memoizeSelector(
    { nargs: 2, arg: 'string', limit: 20 },
    (orgId: string, _queryId: string) =>
      new IncrementalSearch((query: VendorSearchQuery, cursor: string | null) =>
        this.http.post(searchApi.vendors, { ...query, orgId, cursor, auth: this.access.getAuth(orgId) }).pipe(
          map((reply) => {
            if (!reply.success) return undefined;
            const { results, subMarkConfig, craftConfig } = reply;
            this.vendors.put(orgId, results, reply);
            return {
              ...reply,
              results: results.map(({ vendorId, score }) => ({ orgVendorId: OrgVendorId.make(orgId, vendorId), score })),
              offered: {
                subMarks: subMarkConfig.map(({ catalogId, subMarkConfigId }) => OrgSubMarkId.make(orgId, catalogId, subMarkConfigId)),
                crafts: craftConfig.map(({ vendorRoleId, craftConfigId }) => OrgCraftId.make(orgId, vendorRoleId, craftConfigId)),
              },
            };
          }),
        ),
      ),
  );

  main(orgId: string) {
    return this.searchBuilder(orgId, 'main');
  }
}
