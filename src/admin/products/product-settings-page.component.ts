import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SettingsCardComponent } from '../card/settings-card.component';
import { TagFilesComponent } from '../tags/files/tag-files.component';
import { productSettingsCard } from './product.cards';

/** The order of products, and which of them are new. */
@Component({
  selector: 'kiv-org-admin-product-lib-product-settings-view',
  imports: [SettingsCardComponent, TagFilesComponent],
  template: `
    <mv-settings-card [card]="card" />
    <kiv-org-admin-config-lib-mark-config-view of="PRODUCTS" />
  `,
  styleUrl: '../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductSettingsPageComponent {
  protected readonly card = productSettingsCard;
}
