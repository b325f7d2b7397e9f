/*
 * Checks that the one composite id of a craft is split into the separate fields that each request
 * needs.
 */
import { OrgCraftId } from '@core/ids/org-ids';
import { get, orgId, wireFormat } from '../wire-format.testing';
import { CraftConfigService } from './craft-config.service';

/**
 * The last part, "business", is sent in `craftConfigIdList` when reading, but as `craftConfigId`
 * when updating.
 */
const business = OrgCraftId.make(orgId, 'VendorRole.SPONSOR', 'business');

wireFormat([
  [
    '/api/v1/vendor/craft/read',
    () => get(CraftConfigService).craftConfigModel(business, true),
    { orgId, vendorRoleId: 'VendorRole.SPONSOR', craftConfigIdList: ['business'], source: false },
  ],
  ['/api/v1/vendor/craft/list', () => get(CraftConfigService).list(orgId, true), { orgId }],
  [
    '/api/v1/vendor/craft/add-csv',
    () => get(CraftConfigService).update(business, { tempFileId: 't1' }),
    { orgId, vendorRoleId: 'VendorRole.SPONSOR', craftConfigId: 'business', tempFileId: 't1' },
  ],
]);
