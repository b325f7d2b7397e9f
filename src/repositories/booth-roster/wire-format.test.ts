/*
 * Expects a roster for editing to be requested with `source: true`, beside both ids.
 */
import { get, orgId, quayline, wireFormat } from '../wire-format.testing';
import { VendorBoothRosterService } from './vendor-booth-roster.service';

wireFormat([
  [
    '/api/v1/vendor/booth-roster/read',
    () => get(VendorBoothRosterService).rosterSource(quayline, true),
    { orgId, vendorId: 'quayline', source: true },
  ],
]);
