/*
 * Pins the paths and bodies that VendorService sends, as rows of path, call and expected request.
 */
import { firstHundred, get, orgId, quayline, wireFormat } from '../wire-format.testing';
import type { VendorCreation } from './vendor.api';
import { VendorService } from './vendor.service';

/**
 * Nobody is signed in here, so the account id falls back to an empty one and `update` does not
 * claim to act for an organiser, whereas `updateAsOrganiser` does so regardless.
 */
const wire = wireFormat([
  ['/api/v1/vendor/add-csv', () => get(VendorService).addCsv(orgId, 'data:,'), { orgId, data: 'data:,' }],
  [
    '/api/v1/vendor/update',
    () => get(VendorService).update(quayline, { deletePhoto: true }),
    { orgId, vendorId: 'quayline', deletePhoto: true, editAuthor: { accountId: '', isOrganiser: false } },
  ],
  [
    '/api/v1/vendor/update',
    () => get(VendorService).updateAsOrganiser(quayline, { isPublished: true }),
    { orgId, vendorId: 'quayline', isPublished: true, editAuthor: { accountId: '', isOrganiser: true } },
  ],
  ['/api/v1/vendor/rating', () => get(VendorService).leadList(quayline, true), { orgId, vendorId: 'quayline', isInLeadList: true }],
]);

it('looks for an exhibitor whose creation was not answered among the unpublished ones, too', () => {
  // An uncertain reply leaves open whether the exhibitor exists. Creation is not retried; the
  // second request looks for it in the organisers' list instead.
  wire.reply = () => ({ success: false, isUncertain: true });
  get(VendorService).create({ orgId, adminName: {} } as { orgId: string } & VendorCreation);
  expect(wire.sent[1]).toEqual(['/api/v1/vendor/admin/list', firstHundred]);
});
