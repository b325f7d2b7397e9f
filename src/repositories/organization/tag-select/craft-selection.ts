import { OrgCraftId } from '@core/ids/org-ids';
import type { VendorCraftsJson } from '../../vendor/vendor-model';
import { type ConfigSelection, configSelection } from './config-selection';

/** The crafts that were chosen for an exhibitor or an exhibitor search. */
export type CraftSelection = ConfigSelection<OrgCraftId, VendorCraftsJson>;
export const CraftSelection = configSelection<OrgCraftId, VendorCraftsJson>({
  read: ({ vendorRoleId, craftConfigId, crafts }, orgId) => [OrgCraftId.make(orgId, vendorRoleId, craftConfigId), crafts],
  write: ({ vendorRoleId, craftId }, crafts) => ({ vendorRoleId, craftConfigId: craftId, crafts }),
});
