/*
 * Checks that `equals` needs the same class and the same field values.
 */
import { OrgCatalogId, OrgMapLayerId } from '@core/ids/org-ids';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { MapNetworkMenuState, OrgNetworkMenuState, ProductNetworkMenuState } from './network-menu-state';

it('compares network menus by kind and fields', () => {
  const product = new ProductNetworkMenuState(OrgCatalogId.make('o', 'c'));
  expect(product.equals(new ProductNetworkMenuState(OrgCatalogId.make('o', 'c')))).toBe(true);
  expect(product.equals(new ProductNetworkMenuState(OrgCatalogId.make('o', 'd')))).toBe(false);
  // Both have organisation `o` and the MAP menu, so it is the class that tells them apart.
  expect(new OrgNetworkMenuState('o', OrgMenuState.MAP).equals(new MapNetworkMenuState(OrgMapLayerId.make('o', 'l')))).toBe(false);
});
