/*
 * Describes the product calls of the server as one table, in which each entry ties the types of a
 * request and its reply to a URL, a log text and the reasons for a refusal. The record type is
 * derived from the functions in `product-model` that take it apart, and the type of an update is
 * derived from the record in turn. `ProductService` hands the whole table to `entityService` and
 * posts the two paged list calls itself.
 */
import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { MediaChangeJson } from '../media/media-list';
import type { Changes, JsonOf } from '../json-fields';
import type { VendorJson } from '../vendor/vendor.api';
import type { productProjection, productSource, readProduct } from './product-model';

/**
 * Each of the three functions names the fields that it needs, and the intersection is a record
 * that suits them all. A field that one of them starts to read thus appears in `ProductJson`, and
 * in `ProductFields` unless it is omitted there.
 */
type Fields = JsonOf<typeof productProjection> & JsonOf<typeof readProduct> & JsonOf<typeof productSource>;

/** What exhibitors show in one of the event's catalogues. */
export type ProductJson = Fields & { readonly productId: string; readonly catalogId: string; readonly mtime: number };

/** What can be set. The teaser picture is sent as the id of its temporary file; `null` clears a field. */
export type ProductFields = Omit<Changes<Fields>, 'isComplete' | 'ctime' | 'editMtime' | 'creator' | 'audit' | 'gallery' | 'portfolio'> & {
  /**
   * Left out of the derived fields and declared anew, because an update sends changes to the
   * media, not the list as it is read.
   */
  readonly gallery?: readonly MediaChangeJson[];
  readonly portfolio?: readonly MediaChangeJson[];
};

interface InCatalog {
  readonly orgId: string;
  readonly catalogId: string;
}
/**
 * All three ids are needed, since the same `productId` may occur in two catalogues.
 */
type OneProduct = InCatalog & { readonly productId: string };
type Changed = { readonly product: ProductJson };
type ReadRequest = InCatalog & { readonly productIdList: readonly string[] };
type ReadReply = { readonly productById: ById<ProductJson> };

interface PageRequest {
  readonly limit: number;
  /**
   * `null` asks for the first page; later pages send the cursor of the reply before.
   */
  readonly cursor: string | null;
}
interface PageReply {
  readonly products: readonly ProductJson[];
  /**
   * This tells whether another page follows. The cursor does not, as a last page may carry one
   * too.
   */
  readonly more: boolean;
  readonly cursor?: string | null;
}

/**
 * Shared by both read calls, as the next one is by both list calls.
 */
const ReadProductReason = reasonEnum('ReadProductReason');
const ListProductReason = reasonEnum('ListProductReason');

/**
 * Both create calls skip the retry, because a repeated request could make a second product. A
 * removal counts NOT_FOUND as done, so repeating one that had already worked still ends well.
 */
export const productApi = {
  names: { id: 'productId', within: 'catalogId', byId: 'productById', one: 'product', many: 'products' },
  read: call<ReadRequest, ReadReply>()({
    url: '/api/v1/product/read',
    log: 'Read products',
    reasonEnum: ReadProductReason,
    payload: ['productById'],
  }),
  readSource: call<ReadRequest, ReadReply>()({
    url: '/api/v1/product/admin-read',
    log: 'Read products to edit',
    reasonEnum: ReadProductReason,
    payload: ['productById'],
  }),
  /** The products of a catalogue. */
  catalogList: call<InCatalog & PageRequest, PageReply>()({
    url: '/api/v1/product/list',
    log: 'List products',
    reasonEnum: ListProductReason,
    payload: ['products'],
  }),
  /** The products of an exhibitor, in all catalogues. */
  vendorList: call<{ readonly orgId: string; readonly vendorId: string } & PageRequest, PageReply>()({
    url: '/api/v1/product/query',
    log: 'List products of a vendor',
    reasonEnum: ListProductReason,
    payload: ['products'],
  }),
  create: call<InCatalog, Changed>()({
    url: '/api/v1/product/create',
    log: 'Create product',
    reasonEnum: reasonEnum('CreateProductReason'),
    skipRetry: true,
    payload: ['product'],
  }),
  /** LIMIT: the exhibitor's package allows no further product in this catalogue. */
  vendorCreate: call<InCatalog & { readonly vendorId: string }, Changed & { readonly vendor: VendorJson }>()({
    url: '/api/v1/product/vendor-create',
    log: 'Create product of a vendor',
    reasonEnum: reasonEnum('VendorCreateProductReason', ['LIMIT']),
    skipRetry: true,
    payload: ['product', 'vendor'],
  }),
  update: call<OneProduct & ProductFields, Changed>()({
    url: '/api/v1/product/update',
    log: 'Update product',
    reasonEnum: reasonEnum('UpdateProductReason', ['LIMIT']),
    payload: ['product'],
  }),
  remove: call<OneProduct>()({
    url: '/api/v1/product/remove',
    log: 'Remove product',
    reasonEnum: reasonEnum('RemoveProductReason'),
    doneReasons: ['NOT_FOUND'],
  }),
};
