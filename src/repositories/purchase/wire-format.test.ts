import { firstHundred, get, orgId, wireFormat } from '../wire-format.testing';
import { PurchaseReference, PurchaseType } from './purchase';
import { type PartnerBooking, PurchaseService } from './purchase.service';

wireFormat([
  [
    '/api/v1/org/purchase/list',
    () => get(PurchaseService).list(orgId, PurchaseType.VENDOR_SESSION).purchases,
    { ...firstHundred, purchaseType: 'VENDOR_SESSION' },
  ],
  [
    '/api/v1/org/purchase/decide',
    () => get(PurchaseService).decide({ reference: PurchaseReference.make(orgId, 'A-1', 'stand') } as PartnerBooking, true),
    { orgId, purchaseOrderId: 'A-1', purchaseId: 'stand', isAccepted: true },
  ],
]);
