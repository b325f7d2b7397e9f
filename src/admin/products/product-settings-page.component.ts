import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The order of products, and which of them are new. */
@Component({
  selector: 'kiv-org-admin-product-lib-product-settings-view',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductSettingsPageComponent {}
