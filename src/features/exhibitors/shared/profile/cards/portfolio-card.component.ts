import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { isSameMedia, type MediaItem } from '@repositories/media/media-list';
import { NotSavedComponent } from '@ui-kit/error-notification/not-saved.component';
import { PortfolioEditableComponent } from '@ui-kit/media-edit/portfolio-editable.component';
import { PortfolioComponent } from '@ui-kit/media/portfolio.component';
import type { VendorDisplayEvent, VendorPortfolioView } from '../vendor-display-view';
import { CardComponent } from './card.component';
import { VendorGalleryActionService } from './vendor-gallery-action.service';

/** The documents of an exhibitor. Its admins edit them here. */
@Component({
  selector: 'kiv-vendor-display-lib-portfolio-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, NotSavedComponent, PortfolioComponent, PortfolioEditableComponent],
  template: `
    @let section = view();
    <mv-vendor-card heading="Files" i18n-heading="@@files" [count]="section.countHeader">
      @if (section.isEditable) {
        <kiv-media-gallery-display-lib-portfolio-editable
          [class.mv-unsaved]="isUnsaved()"
          [view]="{ portfolio: edited(), locales: section.locales }"
          (portfolioEdit)="
            action.emit({ type: 'GALLERY', action: { type: 'PORTFOLIO_EDIT', orgVendorId: section.orgVendorId, portfolio: $event } })
          "
          (itemClick)="open($event)"
        />
        @if (isUnsaved() && media()?.saving?.error(); as error) {
          <mv-not-saved [error]="error" (retry)="media()?.saving?.tryAgain()" />
        }
      } @else {
        <kiv-media-lib-portfolio [portfolio]="section.portfolio" (itemClick)="open($event)" />
      }
    </mv-vendor-card>
  `,
})
export class PortfolioCardComponent {
  readonly view = input.required<VendorPortfolioView>();
  readonly action = output<VendorDisplayEvent>();

  private readonly galleries = inject(VendorGalleryActionService);
  protected readonly media = computed(() => this.galleries.of(this.view().orgVendorId));
  /** With what is not saved yet. */
  protected readonly edited = computed(() => this.media()?.lists().portfolio ?? this.view().portfolio);
  protected readonly isUnsaved = computed(() => !isSameMedia(this.edited(), this.view().portfolio));

  protected open(item: MediaItem): void {
    const { orgVendorId, orgAnonConfigId, requireOptIn } = this.view();
    if (orgAnonConfigId) this.action.emit({ type: 'REGISTER_ANON', orgAnonConfigId });
    else this.action.emit({ type: 'PORTFOLIO_ITEM_CLICK', orgVendorId, requireOptIn, item });
  }
}
