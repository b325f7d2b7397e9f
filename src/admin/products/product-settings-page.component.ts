import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SettingsCardComponent } from '../card/settings-card.component';
import { productSettingsCard } from './product.cards';

/** The order of products, and which of them are new. */
@Component({
  selector: 'kiv-org-admin-product-lib-product-settings-view',
  imports: [SettingsCardComponent],
  template: '<mv-settings-card [card]="card" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductSettingsPageComponent {
  protected readonly card = productSettingsCard;
}
