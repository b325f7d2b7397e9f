import { inject } from '@angular/core';
import { StatusArray } from '@core/store/status-array';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { ProductService, type ProductSource } from '@repositories/product/product.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, map, type Observable, of, switchMap, tap } from 'rxjs';
import type { EventSource } from '../frame/console-page';

export type Catalog = EventSource['products']['catalogs'][number];

/** A product, with what the table says of it. Names that are not there yet are left out. */
export interface ProductRow {
  readonly product: ProductSource;
  readonly catalog: string;
  readonly contacts: readonly string[];
  readonly partners: readonly string[];
}

/**
 * All products of the catalogues, those first that participants do not see yet. After a failure, subscribe again to go on reading. Needs an
 * injection context.
 */
export function productRows(catalogs: Observable<readonly Catalog[]>): Observable<StatusArray<ProductRow>> {
  const [products, people, vendors] = [inject(ProductService), inject(OrgProfileService), inject(VendorService)];

  const wholeList = ({ orgCatalogId }: Catalog) =>
    products.listCatalog(orgCatalogId, true).pipe(tap((list) => list.isStatusPartial && products.listCatalogMore(orgCatalogId)));

  const rowsOf = (catalog: Catalog) =>
    wholeList(catalog).pipe(
      switchMap(({ array, status }) => {
        const ids = array.map((it) => it.orgProductId);
        return products.productSourceArray(ids, true).pipe(
          switchMap((found) => {
            const read = found.flatMap((it) => (it?.isNormal() ? it : []));
            const isWhole = found.every((it) => it);
            const isAnyUnknown = found.some((it) => it?.isSpecialNetwork());
            return combineLatest([
              people.orgProfileProjectionMap(new Set(read.flatMap((it) => it.staff)), true),
              vendors.vendorProjectionMap(new Set(read.flatMap((it) => it.vendors)), true),
            ]).pipe(
              map(([staff, exhibitors]) => {
                const rows = read.map((product): ProductRow => ({
                  product,
                  catalog: catalog.name || $localize`:@@org_admin.products.unnamed_catalog:No catalog chosen`,
                  contacts: product.staff.flatMap((id) => staff.get(id)?.fullName || []),
                  partners: product.vendors.flatMap((id) => exhibitors.get(id)?.name || []),
                }));
                return new StatusArray(rows, isAnyUnknown ? 'ERROR' : isWhole || status === 'ERROR' ? status : 'PARTIAL');
              }),
            );
          }),
        );
      }),
    );

  return catalogs.pipe(
    switchMap((chosen) => (chosen.length ? combineLatest(chosen.map(rowsOf)) : of([]))),
    map((lists) => {
      const rows = lists.flatMap(({ array }) => array).sort((a, b) => Number(a.product.isPublished) - Number(b.product.isPublished));
      const is = (status: 'ERROR' | 'COMPLETE') => (list: StatusArray<ProductRow>) => list.status === status;
      return new StatusArray(rows, lists.some(is('ERROR')) ? 'ERROR' : lists.every(is('COMPLETE')) ? 'COMPLETE' : 'PARTIAL');
    }),
  );
}
