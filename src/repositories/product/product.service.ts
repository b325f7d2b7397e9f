/*
 * Holds products in a store that all lists, single reads and changes share. The paged searches put
 * what they read into that store, and a list is then filtered from everything held, with only its
 * status taken from the search. That is why created, removed or reloaded products show up in open
 * lists without reading the pages again. How much of a product is available depends on which keys
 * its record has.
 */
import { inject, Injectable } from '@angular/core';
import { combineLatest, map, type Observable, take } from 'rxjs';
import { OrgCatalogId, OrgProductId, type OrgVendorId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { searchBuilder } from '@core/store/incremental-search';
import { StatusArray } from '@core/store/status-array';
import { DAY } from '@core/time/time-units';
import type { OrganizationModel } from '../organization/organization.service';
import type { ProductPerk } from '../vendor/vendor-quota';
import { VendorService } from '../vendor/vendor.service';
import { byProductName, productProjection, productSource, readProduct } from './product-model';
import { productApi } from './product.api';

/**
 * Used for the store's own lists and for the searches below.
 */
const pageSize = 100;

/** What exhibitors show in the catalogues of events. */
@Injectable({ providedIn: 'root' })
export class ProductService extends entityService({
  name: 'product',
  id: OrgProductId,
  api: { ...productApi, created: productApi.catalogList },
  empty: { productId: '', catalogId: '', mtime: 0, description: '', descriptionSource: {} },
  // The id is added because `listCatalog` filters by it.
  projection: (json, orgProductId) => ({ ...productProjection(json, orgProductId.orgId), orgProductId }),
  // The key decides, not its value: `null` or an empty text still gives a model, while a record
  // without the key gives undefined.
  model: (json, { orgId }) => ('description' in json ? readProduct(json, orgId) : undefined),
  source: (json, { orgId }) => ('description' in json && 'descriptionSource' in json ? productSource(json, orgId) : undefined),
  sort: (a, b) => byProductName(a, b),
  pageSize,
  isCached: true,
}) {
  private readonly http = inject(HttpApiCallService);
  private readonly vendors = inject(VendorService);

  constructor() {
    super();
    // Only the `productId` is looked at, and that may occur in several catalogues, so every held
    // product with this id is read again.
    inject(IncomingMessageService).on(MessageType.PRODUCT_CHANGE, (change: { readonly productId: string }) =>
      this.reload(({ productId }) => productId === change.productId),
    );
  }

  /**
   * A search depends only on whose products are listed. The query object is not used, hence the
   * empty text and `{}` that callers pass.
   */
  private readonly searches = searchBuilder((of: OrgCatalogId | OrgVendorId, _: object, cursor) => {
    const { orgId } = of;
    const page = { orgId, limit: pageSize, cursor };
    const reply =
      of instanceof OrgCatalogId
        ? this.http.post(productApi.catalogList, { ...page, catalogId: of.catalogId })
        : this.http.post(productApi.vendorList, { ...page, vendorId: of.vendorId });
    // Storing the page here is what makes its products appear in `listOf`, which takes no results
    // from the search. Failures pass through unchanged.
    return reply.pipe(map((it) => (it.success ? { ...it, results: this.put(orgId, it.products, it) } : it)));
  });

  /** All products of the catalogue that the store holds. With `more`, its list is read from the first page on. */
  listCatalog(orgCatalogId: OrgCatalogId, more: boolean): Observable<StatusArray<ProductProjection>> {
    // Compares ids by identity, so equal ids must be the same object.
    return this.listOf(orgCatalogId, more, (it) => it.orgProductId.orgCatalogId === orgCatalogId);
  }

  /** Reads the next page, unless all are there or one has failed. */
  listCatalogMore(orgCatalogId: OrgCatalogId): void {
    this.more(orgCatalogId);
  }

  /** Likewise for the products of an exhibitor, in all catalogues. */
  listVendor(orgVendorId: OrgVendorId, more: boolean): Observable<StatusArray<ProductModel>> {
    // Products held without `vendors` are skipped, as nothing tells whose they are. The ids are
    // again compared by identity.
    const isOfVendor = (it: ProductProjection) => 'vendors' in it && (it as ProductModel).vendors.includes(orgVendorId);
    return this.listOf(orgVendorId, more, isOfVendor) as Observable<StatusArray<ProductModel>>;
  }

  listVendorMore(orgVendorId: OrgVendorId): void {
    this.more(orgVendorId);
  }

  /** Creates an empty product, as an organiser. */
  adminCreate({ orgId, catalogId }: OrgCatalogId) {
    return this.create({ orgId, catalogId });
  }

  /** Creates an empty product of an exhibitor, within what its package allows. */
  vendorCreate({ catalogId }: Pick<ProductPerk, 'catalogId'>, orgVendorId: OrgVendorId) {
    const { orgId, vendorId } = orgVendorId;
    // Where the new product is sought if the answer to the creation is lost: in the exhibitor's
    // list, not in the catalogue's, which is the default set by `created` above.
    const trace = { list: productApi.vendorList, further: { vendorId } };
    const creation = this.createBy(productApi.vendorCreate, { orgId, catalogId, vendorId }, trace);
    // Subscribes by itself, so the exhibitor is read again even if the caller ignores the result.
    // The same stream is returned, so it must be shared; otherwise each subscription would create
    // a product.
    creation.subscribe(({ status }) => status === 'SUCCESS' && this.vendors.reload([orgVendorId]));
    return creation;
  }

  private more(of: OrgCatalogId | OrgVendorId): void {
    // The same search that `listOf` uses, so a page read here also moves on the status of open
    // lists.
    const pages = this.searches(of, '');
    pages
      .results()
      .pipe(take(1))
      .subscribe(({ status }) => {
        // Any status but these two sends nothing, which covers a complete list and a failed one.
        // Taking the status just once matters: a lasting subscription would see PARTIAL after each
        // page and read on to the end.
        if (status === 'INITIAL') pages.start({}).pipe(take(1)).subscribe();
        else if (status === 'PARTIAL') pages.more();
      });
  }

  private listOf(of: OrgCatalogId | OrgVendorId, more: boolean, isWanted: (it: ProductProjection) => boolean) {
    const pages = this.searches(of, '');
    // Without `more` the status is only watched and nothing is requested, so a list can be INITIAL
    // and still have products.
    return combineLatest([this.held(of.orgId), more ? pages.start({}) : pages.results()]).pipe(
      map(([held, { status }]) => new StatusArray(held.filter(isWanted), status)),
    );
  }
}

export type ProductProjection = ModelOf<ProductService, 'projection'>;
export type ProductModel = ModelOf<ProductService>;
export type ProductSource = ModelOf<ProductService, 'source'>;

/** Whether lists and the product's page mark it as new. */
export function isNewProduct(
  { isNew, ctime }: Pick<ProductModel, 'isNew' | 'ctime'>,
  { products: { newCutoff } }: Pick<OrganizationModel, 'products'>,
  now: Date,
): boolean {
  // With `7`, a product is new until exactly 7 days have passed since `ctime`. Text that is not a
  // number becomes NaN, and a comparison with NaN is false.
  return newCutoff === 'MANUAL' ? isNew : now.getTime() - ctime.getTime() < Number(newCutoff) * DAY;
}
