import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import type { MediaItem } from '@repositories/media/media-list';
import { PortfolioEditableComponent } from '@ui-kit/media-edit/portfolio-editable.component';
import { PortfolioComponent } from '@ui-kit/media/portfolio.component';
import type { VendorDisplayEvent, VendorPortfolioView } from '../vendor-display-view';
import { CardComponent } from './card.component';
import { VendorGalleryActionService } from './vendor-gallery-action.service';

/** The documents of an exhibitor. Its admins edit them here. */
@Component({
  selector: 'kiv-vendor-display-lib-portfolio-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, PortfolioComponent, PortfolioEditableComponent],
  template: `
    @let section = view();
    <mv-vendor-card heading="Files" i18n-heading="@@files" [count]="section.countHeader">
      @if (section.isEditable) {
        <kiv-media-gallery-display-lib-portfolio-editable
          [view]="{ portfolio: edited(), locales: section.locales }"
          (portfolioEdit)="
            action.emit({ type: 'GALLERY', action: { type: 'PORTFOLIO_EDIT', orgVendorId: section.orgVendorId, portfolio: $event } })
          "
          (itemClick)="open($event)"
        />
      } @else {
        <kiv-media-lib-portfolio [portfolio]="section.portfolio" (itemClick)="open($event)" />
      }
    </mv-vendor-card>
  `,
})
export class PortfolioCardComponent {
  readonly view = input.required<VendorPortfolioView>();
  readonly action = output<VendorDisplayEvent>();

  protected readonly edited = inject(VendorGalleryActionService).whileIdle(() => this.view().portfolio);

  protected open(item: MediaItem): void {
    const { orgVendorId, orgAnonConfigId, requireOptIn } = this.view();
    if (orgAnonConfigId) this.action.emit({ type: 'REGISTER_ANON', orgAnonConfigId });
    else this.action.emit({ type: 'PORTFOLIO_ITEM_CLICK', orgVendorId, requireOptIn, item });
  }
}
