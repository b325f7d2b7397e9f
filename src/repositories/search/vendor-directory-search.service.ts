/*
 * Answers directory queries with the backend's pages, or with cached exhibitors when the device is
 * offline or a first page fails without a reason. `onDevice` filters, scores and sorts the cached
 * JSON, and `modelsOf` turns it into projections through the store. The outcome is a single page
 * marked as preliminary. Hits from either route are kept current by `VendorSearchService`.
 */
import { inject, Injectable } from '@angular/core';
import { PersistentCacheService } from '@core/cache/persistent-cache.service';
import { OrgVendorId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { type NoPage, searchBuilder } from '@core/store/incremental-search';
import { Country, countryName } from '@core/values/country';
import { FormattedText } from '@core/values/formatted-text';
import { searchText } from '@core/values/search-text';
import { forkJoin, map, type Observable, of, switchMap, take } from 'rxjs';
import type { ProductJson } from '../product/product.api';
import type { VendorJson } from '../vendor/vendor.api';
import { type VendorProjection, VendorService } from '../vendor/vendor.service';
import { hasSome, keysOfSubMarks, passesFilters, textScore } from './matching';
import { emptyVendorSearchQuery, type VendorSearchQuery, withDefaults } from './search.api';
import { type VendorHit, type VendorSearchPage, VendorSearchService } from './vendor-search.service';

/**
 * It carries no reason, so being offline takes the same path as a request that fails without one.
 */
const noAnswer: NoPage = { success: false };

/** Like `VendorSearchService`, but while the backend is away it searches the exhibitors that the device has cached. */
@Injectable({ providedIn: 'root' })
export class VendorDirectorySearchService {
  private readonly search = inject(VendorSearchService);
  private readonly vendors = inject(VendorService);
  private readonly cache = inject(PersistentCacheService);
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly locale = inject(LocaleService);

  readonly searchBuilder = searchBuilder(
    (orgId: string, query: VendorSearchQuery, cursor) =>
      (this.network.isOnline.value ? this.search.page(orgId, query, cursor) : of(noAnswer)).pipe(
        switchMap((page) => {
          // A failure with a reason is the backend's own decision and is passed on, so cached
          // records do not appear in its place.
          if (page && ('results' in page || page.reason)) return of(page);
          // What the device has cached does not continue the backend's pages.
          return cursor ? of(undefined) : this.onDevice(orgId, withDefaults(emptyVendorSearchQuery, query));
        }),
      ),
    (hits: readonly VendorHit[]) => this.search.current(hits),
    this.search.configChanges,
  );

  /** All at once, best first. Undefined if nothing cached fits: there may be others. */
  private onDevice(orgId: string, query: Required<VendorSearchQuery>): Observable<VendorSearchPage | undefined> {
    // Products are needed only for the sub-marks filter. Otherwise `of([])` stands in, since
    // `forkJoin` emits nothing if one of its sources completes without a value.
    const products = query.subMarks.length ? this.cached<ProductJson>('product', orgId) : of([]);
    return forkJoin([this.cached<VendorJson>('vendor', orgId), products]).pipe(
      switchMap(([vendors, products]) => {
        // An exhibitor has the sub-marks of all products that list it, and none if no product
        // does.
        const subMarksOf = ({ vendorId }: VendorJson) =>
          products.flatMap((it) => (it.vendors?.includes(vendorId) ? keysOfSubMarks(it.subMarks) : []));
        const found = vendors.flatMap((json) => {
          const name = searchText(json.name ?? '');
          if (query.initial !== 'ALL' && !name.startsWith(searchText(query.initial))) return [];
          if (!passesFilters(json, query, () => subMarksOf(json))) return [];
          // An optional mark adds 1, so it lifts matches and can also admit an exhibitor by
          // itself: a text that matches nothing gives 0 + 1 = 1 and stays, while 0 is dropped.
          const score = textScore(this.textsOf(json), query.text) + Number(hasSome(json.marks, query.optionalMarks));
          return score ? [{ json, name, score }] : [];
        });
        if (!found.length) return of(undefined);
        // Higher scores come first. In a tie the normalised names decide, with 1, -1 or 0 for
        // equal names, which keep their order.
        found.sort((a, b) => b.score - a.score || Number(a.name > b.name) - Number(a.name < b.name));
        // From here on the ranking lives only in the order of the list, because the hits are given
        // the score 0.
        return this.modelsOf(
          orgId,
          found.map(({ json }) => json),
        );
      }),
      map((vendors) => vendors && { results: vendors.map((vendor) => ({ vendor, score: 0 })), isPreliminary: true }),
    );
  }

  private cached<J>(type: string, orgId: string): Observable<readonly J[]> {
    // Cached failures, such as a record that was not found, are left out. The cast is unchecked,
    // so `J` has to fit `type`.
    return this.cache.all(type, orgId).pipe(map((all) => all.flatMap(({ answer }) => (answer.success ? (answer.model as J) : []))));
  }

  private textsOf({ name, subtitle, description, city, country, website }: VendorJson): readonly string[] {
    // The country is searched by its name in the user's language, not by its code; an unknown code
    // adds an empty text.
    const land = Country.getValueOrUndefined(country);
    const place = land && countryName(land, this.locale.acceptLanguage());
    return [name, subtitle, FormattedText.fromHtml(description ?? '').searched, city, place, website].map((it) => it ?? '');
  }

  /** What the store holds is at least as new as the cache. */
  private modelsOf(orgId: string, records: readonly VendorJson[]): Observable<readonly VendorProjection[]> {
    const ids = OrgVendorId.addCommonOrgId(
      orgId,
      records.map(({ vendorId }) => vendorId),
    );
    // One snapshot is enough. Without `take(1)`, each later emission would put the cached records
    // into the store again.
    return this.vendors.vendorProjectionMap(ids, false).pipe(
      take(1),
      map((held) => {
        // `ids` and `records` run in parallel, so `ids[i]` belongs to the record at `i`. An entry
        // that is not normal counts as not held and is filled from the cache.
        const isHeld = (id: OrgVendorId) => !!held.get(id)?.isNormal();
        const added = this.vendors.put(
          orgId,
          records.filter((_, i) => !isHeld(ids[i]!)),
          {},
        );
        // Added models come last, so they replace entries that are not normal under the same id.
        // Walking `ids` restores the ranking.
        const models = new Map([...held, ...added.map((it) => [it.orgVendorId, it] as const)]);
        return ids.flatMap((id) => models.get(id) ?? []);
      }),
    );
  }
}
