import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The products of the chosen catalogues. */
@Component({
  selector: 'kiv-org-admin-product-lib-product-grid-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductsPageComponent {}
