/*
 * Searches exhibitors in the backend and pairs each projection from the store with its score.
 * `page` sends the query, puts the whole records of the reply into the store and reads by id if
 * some came without their fields. `current` follows the store for hits already found and gives
 * them their scores again. Each request carries the value that `config` has at that moment.
 */
import { inject, Injectable } from '@angular/core';
import { OrgCraftId, OrgSubMarkId, OrgVendorId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { type NoPage, type Page, searchBuilder } from '@core/store/incremental-search';
import { BehaviorSubject, first, map, type Observable, of, skip, switchMap } from 'rxjs';
import { OrgAccessAuthorizationService } from '../org-access/org-access-authorization.service';
import type { VendorJson } from '../vendor/vendor.api';
import { type VendorProjection, VendorService } from '../vendor/vendor.service';
import { emptyVendorSearchQuery, searchApi, type SearchConfigJson, type VendorSearchQuery, withDefaults } from './search.api';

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

  readonly config = new BehaviorSubject<SearchConfigJson | undefined>(undefined);
  /**
   * A `BehaviorSubject` replays its value on subscription, and without `skip(1)` that would look
   * like a change.
   */
  readonly configChanges = this.config.pipe(skip(1));

  /**
   * `configChanges` is read while the fields are initialised, so it has to be declared above.
   */
  readonly searchBuilder = searchBuilder(
    (orgId: string, query: VendorSearchQuery, cursor) => this.page(orgId, query, cursor),
    (hits) => this.current(hits),
    this.configChanges,
  );

  /** One page. */
  page(orgId: string, query: VendorSearchQuery, cursor: string | null): Observable<VendorSearchPage | NoPage | undefined> {
    const { value: config } = this.config;
    const request = { ...withDefaults(emptyVendorSearchQuery, query), config, orgId, cursor, auth: this.access.getAuth(orgId) };
    return this.http.post(searchApi.vendors, request).pipe(
      switchMap((reply) => {
        // The failure is passed on with its reason, which `VendorDirectorySearchService` needs to
        // tell a refusal from a missing answer.
        if (!reply.success) return of(reply);
        const subMarks = (reply.subMarkConfig ?? []).map((it) => OrgSubMarkId.make(orgId, it.catalogId, it.subMarkConfigId));
        const crafts = (reply.craftConfig ?? []).map((it) => OrgCraftId.make(orgId, it.vendorRoleId, it.craftConfigId));
        // The keys are id objects, so lookups rely on equal ids being the same instance. The map
        // also keeps the order of the reply for `read`.
        const scores = new Map(reply.results.map(({ vendorId, score }) => [OrgVendorId.make(orgId, vendorId), score]));
        // A result without a name consists of little more than an id and a score, and must not be
        // stored as a record.
        const records = reply.results.filter((it): it is typeof it & VendorJson => it.name !== undefined);
        const held = this.vendors.put(orgId, records, reply);
        // If even one record is incomplete, all ids are read, not just the missing ones, so that
        // the page keeps its order.
        return (records.length === reply.results.length ? of(held) : this.read([...scores.keys()])).pipe(
          map((vendors) => vendors && { ...reply, results: withScores(vendors, scores), offered: { subMarks, crafts } }),
        );
      }),
    );
  }

  /** Those that exist; undefined if nobody answers. */
  private read(ids: readonly OrgVendorId[]): Observable<readonly VendorProjection[] | undefined> {
    // Waits until each id has some projection. A single `isSpecialNetwork` then makes the whole
    // page undefined instead of leaving a gap, while others that are not normal are dropped.
    return this.vendors.vendorProjectionArray(ids, true).pipe(
      first((vendors): vendors is readonly VendorProjection[] => vendors.every((it) => !!it)),
      map((vendors) => (vendors.some((it) => it.isSpecialNetwork()) ? undefined : vendors.filter((it) => it.isNormal()))),
    );
  }

  current(hits: readonly VendorHit[]): Observable<readonly VendorHit[]> {
    // Projections carry no score, so the scores are set aside here and joined again at each
    // emission.
    const scores = new Map(hits.map(({ vendor, score }) => [vendor.orgVendorId, score]));
    return this.vendors.current(hits.map(({ vendor }) => vendor)).pipe(map((vendors) => withScores(vendors, scores)));
  }
}

function withScores(vendors: readonly VendorProjection[], scores: ReadonlyMap<OrgVendorId, number>): readonly VendorHit[] {
  return vendors.map((vendor) => ({ vendor, score: scores.get(vendor.orgVendorId) ?? 0 }));
}
