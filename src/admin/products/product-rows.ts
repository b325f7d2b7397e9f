/*
 * Turns the chosen catalogues into one list of product rows with a combined status. The lists are
 * read page by page; the products in them lead to their sources, and the details found there lead
 * to the staff and exhibitors to read. Whatever has arrived is put into one set of maps that all
 * rows of an emission share, and a row looks things up there when a getter is called. A new choice
 * of catalogues drops the running reads and starts over.
 */
import { inject } from '@angular/core';
import type { OrgCatalogId, OrgProductId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { TranslatedText } from '@core/locale/translated-text.api';
import { combinedStatus, StatusArray } from '@core/store/status-array';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { type ProductModel, type ProductProjection, ProductService, type ProductSource } from '@repositories/product/product.service';
import { type VendorProjection, VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, map, type Observable, of, shareReplay, skipWhile, switchMap, tap } from 'rxjs';
import type { EventSource } from '../frame/console-page';
import { gathered, namesOf, recordsOf } from '../table/row-records';

export type Catalog = EventSource['products']['catalogs'][number];

interface Known {
  readonly titles: ReadonlyMap<OrgCatalogId, string>;
  readonly sources: ReadonlyMap<OrgProductId, ProductSource>;
  readonly people: ReadonlyMap<OrgProfileId, OrgProfileProjection>;
  readonly vendors: ReadonlyMap<OrgVendorId, VendorProjection>;
  readonly own: Locale;
}

/** A product, with what the table says of it; undefined while that loads. There are thousands, so each looks up only what is asked for. */
export class ProductRow {
  constructor(
    readonly product: ProductProjection,
    private readonly known: Known,
  ) {}

  /** What lists may lack. */
  get details(): ProductModel | undefined {
    return detailsOf(this.product, this.known.sources);
  }

  /** Until they have been read, only the one in the user's language. */
  get names(): TranslatedText {
    // The fallback holds the listed name under the user's locale alone, which is why isNameKnown
    // accepts no other locale until the source is there.
    return this.source?.nameSource ?? TranslatedText.makeSingle(this.known.own, this.product.name);
  }

  isNameKnown(locale: Locale): boolean {
    return !!this.source || locale === this.known.own;
  }

  get catalog(): string {
    // An empty name gets the fallback as well as a missing one.
    const title = this.known.titles.get(this.product.orgProductId.orgCatalogId);
    return title || $localize`:@@org_admin.products.unnamed_catalog:No catalog chosen`;
  }

  get contacts(): readonly string[] | undefined {
    return namesOf(this.details?.staff, this.known.people, (it) => it.fullName);
  }

  get partners(): readonly string[] | undefined {
    return namesOf(this.details?.vendors, this.known.vendors, (it) => it.name);
  }

  /** It is published, but none of its exhibitors is. */
  get isHeldBack(): boolean {
    // This check must come first: the assertions below rely on partners being set, which means
    // that the details and exhibitors are there.
    if (!this.product.isPublished || !this.partners) return false;
    // Exhibitors whose records are not normal do not count. With one unpublished and one deleted
    // exhibitor, the first alone decides and the product is held back; with none left it is not.
    const exhibitors = this.details!.vendors.map((id) => this.known.vendors.get(id)!).filter((it) => it.isNormal());
    return exhibitors.length > 0 && !exhibitors.some((it) => it.isPublished);
  }

  private get source(): ProductSource | undefined {
    const source = this.known.sources.get(this.product.orgProductId);
    return source?.isNormal() ? source : undefined;
  }
}

/** All products of the catalogues. After a failure, subscribe again to go on reading. Needs an injection context. */
export function productRows(catalogs: Observable<readonly Catalog[]>): Observable<StatusArray<ProductRow>> {
  // The services are fetched when the function is called, not on subscription, so just the call
  // needs the injection context.
  const [products, people, vendors] = [inject(ProductService), inject(OrgProfileService), inject(VendorService)];
  const { locale: own } = inject(LocaleService);

  // A partial list asks for its next page, whose arrival makes the list emit again, and so on
  // until the status is no longer partial. A failure also ends this loop.
  const wholeList = ({ orgCatalogId }: Catalog) =>
    products.listCatalog(orgCatalogId, true).pipe(tap((list) => list.isStatusPartial && products.listCatalogMore(orgCatalogId)));

  const rowsOf = (chosen: readonly Catalog[]) => {
    const titles = new Map(chosen.map(({ orgCatalogId, name }) => [orgCatalogId, name]));
    // Waits until each catalogue has given a first list. The result is shared because the rows and
    // the lookups below both use it; otherwise the pages would be requested from several
    // subscriptions.
    const list = combineLatest(chosen.map(wholeList)).pipe(
      map((lists) => {
        const status = lists.map((it) => it.status).reduce(combinedStatus);
        return new StatusArray(
          lists.flatMap(({ array }) => array),
          status,
        );
      }),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
    const listed = list.pipe(map(({ array }) => array));
    const sources = recordsOf(
      listed,
      ({ orgProductId }) => [orgProductId],
      (ids) => products.productSourceMap(ids, true),
    );
    // Products without details yet are skipped, so their staff and exhibitors are asked for once
    // the sources arrive.
    const details = combineLatest([listed, sources]).pipe(
      map(([all, read]) => all.flatMap((it) => detailsOf(it, read) ?? [])),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
    const staff = recordsOf(
      details,
      (it) => it.staff,
      (ids) => people.orgProfileProjectionMap(ids, true),
    );
    const exhibitors = recordsOf(
      details,
      (it) => it.vendors,
      (ids) => vendors.vendorProjectionMap(ids, true),
    );
    // Nothing is emitted while the list is both loading and empty, but a finished empty list
    // passes. The test given to gathered holds when the list has stopped loading and the sources
    // have an entry for each product, even one that is not normal.
    return combineLatest([list, sources, staff, exhibitors]).pipe(
      skipWhile(([{ array, isLoading }]) => isLoading && !array.length),
      gathered(([{ array, isLoading }, read]) => !isLoading && array.every(({ orgProductId }) => read.has(orgProductId))),
      map(([{ array, status }, read, profiles, partners]) => {
        const known = { titles, sources: read, people: profiles, vendors: partners, own };
        const rows = array.map((product) => new ProductRow(product, known));
        return new StatusArray(rows, status);
      }),
    );
  };

  // combineLatest completes without a value on an empty array, so an empty choice needs this
  // answer of its own to clear the table.
  return catalogs.pipe(switchMap((chosen) => (chosen.length ? rowsOf(chosen) : of(new StatusArray<ProductRow>([], 'COMPLETE')))));
}

function detailsOf(product: ProductProjection, sources: Known['sources']): ProductModel | undefined {
  // A normal source wins. Failing that, the listed product serves if it carries a staff field,
  // which tells a full model from a mere projection.
  const source = sources.get(product.orgProductId);
  return source?.isNormal() ? source : 'staff' in product ? (product as ProductModel) : undefined;
}
