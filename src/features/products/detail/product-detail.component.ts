import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ImageUrlService } from '@core/config/image-url.service';
import { StaffItemComponent } from '@features/participants/shared/contact/staff-item.component';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { FavoriteNotesComponent } from '@ui-kit/favorites/favorite-notes.component';
import { CardTitleComponent } from '@ui-kit/layout/card-title.component';
import { ClampedMarkdownComponent } from '@ui-kit/markdown/clamped-markdown.component';
import { MediaGalleryComponent } from '@ui-kit/media/media-gallery.component';
import { PortfolioComponent } from '@ui-kit/media/portfolio.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { MarkTagsComponent } from '../shared/marks/mark-tags.component';
import { VendorsCardComponent } from '../shared/vendors/vendors-card.component';
import type { ProductDetailEvent, ProductDetailView } from './product-detail-view';

/** A product, and beside it whom to ask about it. Where there is little room, all is in one column. */
@Component({
  selector: 'kiv-product-lib-product-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardTitleComponent,
    ClampedMarkdownComponent,
    FavoriteButtonComponent,
    FavoriteNotesComponent,
    MarkTagsComponent,
    MatIcon,
    MatIconButton,
    MediaGalleryComponent,
    NgTemplateOutlet,
    PortfolioComponent,
    StaffItemComponent,
    TagComponent,
    VendorsCardComponent,
  ],
  templateUrl: './product-detail.component.html',
  styleUrl: './product-detail.component.scss',
})
export class ProductDetailComponent {
  /** Undefined while it is loading. */
  readonly view = input.required<ProductDetailView | undefined>();
  /** False where the star is in the header of the phone. */
  readonly hasStar = input(true);
  readonly action = output<ProductDetailEvent>();

  protected readonly images = inject(ImageUrlService);
  /** Or may still have some. */
  protected readonly hasPeople = computed(() => {
    const product = this.view();
    return !product || product.vendors.length > 0 || product.staff.length > 0 || product.isAwaitingPeople;
  });

  /** Visitors are asked to register in place of the download. */
  protected readonly guardDownload = async (): Promise<void> => {
    const orgAnonConfigId = this.view()?.orgAnonConfigId;
    if (!orgAnonConfigId) return;
    this.action.emit({ type: 'PORTFOLIO_REGISTER', orgAnonConfigId });
    throw new Error('download prevented: unauthorized');
  };
}
