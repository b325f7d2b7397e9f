import { inject, Injectable } from '@angular/core';
import type { OrgCatalogId, OrgProductId } from '@core/ids/org-ids';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { OrgCatalogRouteState, OrgProductRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

const inProducts = { ...inOrg, orgMenuState: OrgMenuState.PRODUCT, title: $localize`:@@screens.products:Products` };

export const productScreens = {
  list: new Screen(OrgCatalogRouteState, 'product-lib.list', '/products/:catalogId', inProducts),
  detail: new Screen(OrgProductRouteState, 'product-lib.detail', '/products/:catalogId/:productId', inProducts),
};

@Injectable({ providedIn: 'root' })
export class ProductLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoList({ orgId, catalogId }: OrgCatalogId): Promise<void> {
    return this.screens.open(productScreens.list, orgId, catalogId);
  }

  gotoDetail({ orgId, catalogId, productId }: OrgProductId): Promise<void> {
    return this.screens.open(productScreens.detail, orgId, catalogId, productId);
  }
}
