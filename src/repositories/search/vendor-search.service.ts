import { inject, Injectable } from '@angular/core';
import { OrgCraftId, OrgSubMarkId, OrgVendorId } from '@core/ids/org-ids';
import type { ReplyExtras } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { NoPage, Page, searchBuilder } from '@core/store/incremental-search';
import { map, Observable } from 'rxjs';
import { OrgAccessAuthorizationService } from '../org-access/org-access-authorization.service';
import type { VendorJson } from '../vendor/vendor.api';
import { VendorProjection, VendorService } from '../vendor/vendor.service';
import { emptyVendorQuery, searchApi, VendorSearchQuery, withDefaults } from './search.api';

export interface VendorHit {
  readonly vendor: VendorProjection;
  /** How well it matches; 0 where that is not known. */
  readonly score: number;
}

/** With the properties by which the directory can be narrowed. */
export type VendorSearchPage = Page<VendorHit, { readonly subMarks: readonly OrgSubMarkId[]; readonly crafts: readonly OrgCraftId[] }>;

/** Finds exhibitors and sponsors. Their directory uses `VendorDirectorySearchService`, which also finds them while the backend is away. */
@Injectable({ providedIn: 'root' })
export class VendorSearchService {
  private readonly http = inject(HttpApiCallService);
  private readonly access = inject(OrgAccessAuthorizationService);
  private readonly vendors = inject(VendorService);

  readonly searchBuilder = searchBuilder(
    (orgId: string, query: VendorSearchQuery, cursor) => this.page(orgId, query, cursor),
    (hits) => this.current(hits),
  );

  main(orgId: string) {
    return this.searchBuilder(orgId, 'main');
  }

  /** One page. */
  page(orgId: string, query: VendorSearchQuery, cursor: string | null): Observable<VendorSearchPage | NoPage> {
    const request = { ...withDefaults(emptyVendorQuery, query), orgId, cursor, auth: this.access.getAuth(orgId) };
    return this.http.post(searchApi.vendors, request).pipe(
      map((reply) => {
        if (!reply.success) return reply;
        const subMarks = (reply.subMarkConfig ?? []).map((it) => OrgSubMarkId.make(orgId, it.catalogId, it.subMarkConfigId));
        const crafts = (reply.craftConfig ?? []).map((it) => OrgCraftId.make(orgId, it.vendorRoleId, it.craftConfigId));
        return { ...reply, results: this.hits(orgId, reply.results, reply), offered: { subMarks, crafts } };
      }),
    );
  }

  private hits(orgId: string, records: readonly (VendorJson & { readonly score: number })[], reply: ReplyExtras): readonly VendorHit[] {
    const scores = new Map(records.map(({ vendorId, score }) => [OrgVendorId.make(orgId, vendorId), score]));
    return withScores(this.vendors.put(orgId, records, reply), scores);
  }

  current(hits: readonly VendorHit[]): Observable<readonly VendorHit[]> {
    const scores = new Map(hits.map(({ vendor, score }) => [vendor.orgVendorId, score]));
    return this.vendors.current(hits.map(({ vendor }) => vendor)).pipe(map((vendors) => withScores(vendors, scores)));
  }
}

function withScores(vendors: readonly VendorProjection[], scores: ReadonlyMap<OrgVendorId, number>): readonly VendorHit[] {
  return vendors.map((vendor) => ({ vendor, score: scores.get(vendor.orgVendorId) ?? 0 }));
}
