/*
 * Describes the calls with which organisers list, read, change and decide on purchases, and the
 * shapes they exchange. The list comes in pages joined by a cursor. The other calls name one
 * purchase by its reference and answer with a `PurchaseReply`, as list entries do, so one
 * conversion to a model serves them all. Deciding alone skips retries; `PurchaseService` gives
 * that call a read to look up the outcome instead.
 */
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { Changes } from '../json-fields';
import type { VendorZygoteJson } from '../vendor/vendor-zygote';
import type { VendorJson } from '../vendor/vendor.api';
import type { Invoice, PurchaseJson, PurchaseReferenceJson, PurchaseType } from './purchase';

/** A purchase as replies have it. */
export interface PurchaseReply {
  /**
   * The invoice lies beside the purchase, not in it, so pass on the whole reply to make a model.
   */
  readonly purchase: PurchaseJson;
  readonly invoice?: Invoice | null;
}

/** What organisers can change of the exhibitor that a company asks for, before they decide. */
export type ZygoteChanges = Changes<
  Pick<
    VendorZygoteJson,
    | ('name' | 'longName' | 'description' | 'businessAreas' | 'customData')
    | ('website' | 'email' | 'phone' | 'facebook' | 'linkedin' | 'twitter' | 'xing' | 'instagram')
  >
>;

/**
 * Derived from the conversion, so the two cannot drift apart.
 */
type PurchaseTypeJson = ReturnType<typeof PurchaseType.toJson>;

/** The options of the spreadsheet of purchases. */
export interface PurchaseExportOptions {
  readonly purchaseType: PurchaseTypeJson;
}

/** For organisers. */
export const purchaseApi = {
  list: call<
    {
      readonly orgId: string;
      readonly purchaseType: PurchaseTypeJson;
      /**
       * Null asks for the first page; after that it is the cursor of the previous reply.
       */
      readonly cursor: string | null;
      readonly limit: number;
    },
    { readonly purchases: readonly PurchaseReply[]; readonly cursor?: string | null; readonly more: boolean }
  >()({
    url: '/api/v1/org/purchase/list',
    log: 'List purchases',
    reasonEnum: reasonEnum('ListPurchaseReason'),
    payload: ['purchases'],
  }),
  read: call<PurchaseReferenceJson, PurchaseReply>()({
    url: '/api/v1/org/purchase/read',
    log: 'Read purchase',
    reasonEnum: reasonEnum('ReadPurchaseReason'),
    payload: ['purchase'],
  }),
  updateCreateVendor: call<PurchaseReferenceJson & ZygoteChanges, PurchaseReply>()({
    url: '/api/v1/org/purchase/update/create-vendor',
    log: 'Update purchase of an exhibitor package',
    reasonEnum: reasonEnum('UpdatePurchaseCreateVendorReason'),
    payload: ['purchase'],
  }),
  /** Tells the company by e-mail. CONFLICT: it is decided already. */
  decide: call<PurchaseReferenceJson & { readonly isAccepted: boolean }, PurchaseReply & { readonly vendor?: VendorJson }>()({
    url: '/api/v1/org/purchase/decide',
    log: 'Decide on purchase',
    reasonEnum: reasonEnum('DecidePurchaseReason', ['CONFLICT']),
    skipRetry: true,
    payload: ['purchase'],
  }),
};
