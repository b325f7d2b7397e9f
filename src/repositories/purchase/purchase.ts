import { compositeId } from '@core/ids/composite-id';
import { OrgVendorId } from '@core/ids/org-ids';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { vendorZygote, type VendorZygoteJson } from '../vendor/vendor-zygote';

/** VENDOR_SESSION: an exhibitor books a session. CREATE_VENDOR: a company books a package, and becomes an exhibitor by it. */
export const PurchaseType = stringEnum('PurchaseType', ['MANUAL', 'VENDOR_SESSION', 'CREATE_VENDOR']);
export type PurchaseType = EnumValue<typeof PurchaseType>;

export class PurchaseReference extends compositeId('PurchaseReference', 'orgId', 'purchaseOrderId', 'purchaseId') {}

export interface PurchaseReferenceJson {
  readonly orgId: string;
  readonly purchaseOrderId: string;
  readonly purchaseId: string;
}

export interface Invoice {
  readonly invoiceNumber: { readonly label: string };
}

export type PurchaseJson = PurchaseReferenceJson & {
  readonly ctime: number;
  readonly mtime: number;
  /** The buyer's account. */
  readonly accountId: string;
} & (
    | { readonly purchaseType: 'MANUAL'; readonly name: string; readonly description: string }
    | { readonly purchaseType: 'VENDOR_SESSION'; readonly vendorId: string; readonly eventId?: string | null }
    | { readonly purchaseType: 'CREATE_VENDOR'; readonly vendorId: string; readonly zygote: VendorZygoteJson }
  );

export type PurchaseModel = ReturnType<typeof purchaseModel>;

/** What was bought in an event. */
export function purchaseModel({ purchase, invoice }: { readonly purchase: PurchaseJson; readonly invoice?: Invoice | null }) {
  const { orgId, accountId } = purchase;
  return {
    orgId,
    accountId,
    reference: purchaseReference(purchase),
    ctime: new Date(purchase.ctime),
    mtime: new Date(purchase.mtime),
    invoice: invoice ?? undefined,
    ...ownFields(purchase),
  };
}

function ownFields(json: PurchaseJson) {
  switch (json.purchaseType) {
    case 'MANUAL':
      return { purchaseType: PurchaseType.MANUAL, name: json.name, description: json.description };
    case 'VENDOR_SESSION':
      return { purchaseType: PurchaseType.VENDOR_SESSION, vendorId: json.vendorId, eventId: json.eventId || undefined };
    case 'CREATE_VENDOR':
      return {
        purchaseType: PurchaseType.CREATE_VENDOR,
        orgVendorId: OrgVendorId.make(json.orgId, json.vendorId),
        zygote: vendorZygote({ vendorId: json.vendorId, ...json.zygote }, json.orgId),
      };
    default:
      throw new Error(`purchase type not handled: ${(json as PurchaseJson).purchaseType}`);
  }
}

export function purchaseReference({ orgId, purchaseOrderId, purchaseId }: PurchaseReferenceJson): PurchaseReference {
  return PurchaseReference.make(orgId, purchaseOrderId, purchaseId);
}
