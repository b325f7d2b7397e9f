/*
 * Shows the settings card for products and below it the files of the product tags, or a notice in
 * their place if products are enabled but the event has no catalogue.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { SettingsCardComponent } from '../card/settings-card.component';
import { adminEvent } from '../frame/admin-event';
import { TagFilesComponent } from '../tags/files/tag-files.component';
import { NoCatalogComponent } from './no-catalog.component';
import { productSettingsCard } from './product.cards';

/** The order of products, and which of them are new. */
@Component({
  selector: 'kiv-org-admin-product-lib-product-settings-view',
  imports: [NoCatalogComponent, SettingsCardComponent, TagFilesComponent],
  template: `
    <mv-settings-card [card]="card" />
    @if (products()?.isEnabled && !products()?.catalogs?.length) {
      <mv-no-catalog />
    } @else {
      <kiv-org-admin-config-lib-mark-config-view of="PRODUCTS" />
    }
  `,
  styleUrl: '../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductSettingsPageComponent {
  private readonly event = adminEvent();
  /**
   * Undefined until the event is there. The template then takes its else branch, so the notice
   * does not appear while the event loads.
   */
  protected readonly products = computed(() => this.event()?.products);
  protected readonly card = productSettingsCard;
}
