import { type PurchaseJson, purchaseModel, PurchaseReference, PurchaseType } from './purchase';

const common = { orgId: 'expo', purchaseOrderId: 'order', purchaseId: '1', ctime: 0, mtime: 0, accountId: 'vera' };

describe('purchaseModel', () => {
  it.each<[PurchaseJson, object]>([
    [
      { ...common, purchaseType: 'VENDOR_SESSION', vendorId: 'v', eventId: '' },
      { purchaseType: PurchaseType.VENDOR_SESSION, vendorId: 'v', eventId: undefined },
    ],
    [
      { ...common, purchaseType: 'CREATE_VENDOR', vendorId: 'v', zygote: { name: { EN_US: 'Quayline' } } },
      { orgVendorId: { vendorId: 'v' }, zygote: { name: expect.anything() } },
    ],
  ])('reads %o', (purchase, expected) => {
    expect(purchaseModel({ purchase })).toMatchObject({ ...expected, reference: PurchaseReference.make('expo', 'order', '1') });
  });

  it('refuses what it does not know', () => {
    const purchase = { ...common, purchaseType: 'GIFT' } as unknown as PurchaseJson;
    expect(() => purchaseModel({ purchase })).toThrow('purchase type not handled: GIFT');
  });
});
