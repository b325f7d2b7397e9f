/*
 * Shows the products of one catalogue and turns what is done to them into events for the parent,
 * without saving anything itself. The catalogue comes in through view. The menu of a product
 * yields a ready-made event for the chosen entry, which emit wraps as a PRODUCT event and sends
 * out through action.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { ImageUrlService } from '@core/config/image-url.service';
import { MarkTagsComponent } from '@features/products/shared/marks/mark-tags.component';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import { ArcadeComponent } from '@ui-kit/images/arcade.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import type { ProductGalleryEvent, VendorDisplayEvent, VendorProductsView, VendorProductView } from '../vendor-display-view';
import { CardComponent } from './card.component';

/** The products of an exhibitor in one catalogue. Its admins add, edit and publish them here. */
@Component({
  selector: 'kiv-vendor-display-lib-products-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ArcadeComponent, CardComponent, MarkTagsComponent, MatIcon, TagComponent],
  templateUrl: './products-card.component.html',
  styleUrl: './products-card.component.scss',
})
export class ProductsCardComponent {
  private readonly menus = inject(ActionMenuService);
  private readonly destroyRef = inject(DestroyRef);

  readonly view = input.required<VendorProductsView>();
  readonly action = output<VendorDisplayEvent>();

  protected readonly images = inject(ImageUrlService);
  /**
   * Stands in as the title of the menu when a product has an empty name.
   */
  protected readonly unnamed = $localize`:@@vendor_display_lib.product_gallery.unnamed:Without a name`;

  protected emit(action: ProductGalleryEvent): void {
    this.action.emit({ type: 'PRODUCT', action });
  }

  /**
   * The browser sets currentTarget only while the event is being dispatched, so this must run
   * directly in the handler. A product with neither a name nor a published state gets just Edit
   * and Remove. A nameless one that is already published can still be unpublished. The PUBLISH
   * event carries the state that is wanted, not the present one: isPublished true sends false.
   */
  protected openMenu({ currentTarget }: Event, { orgProductId, name, isPublished }: VendorProductView): void {
    // Read once on opening, so the entries keep this exhibitor even if view changes while the menu
    // is open.
    const { orgVendorId } = this.view();
    this.menus
      .open<ProductGalleryEvent>(currentTarget as HTMLElement, name || this.unnamed, [
        {
          icon: 'kiv-edit',
          label: $localize`:@@vendor_display_lib.product_gallery.edit:Edit`,
          event: { type: 'EDIT', orgProductId, orgVendorId },
        },
        ...(isPublished || name
          ? [
              {
                icon: isPublished ? 'kiv-visibility-off' : 'kiv-visibility',
                label: isPublished
                  ? $localize`:@@vendor_display_lib.product_gallery.unpublish:Unpublish`
                  : $localize`:@@vendor_display_lib.product_gallery.publish:Publish`,
                event: { type: 'PUBLISH', orgProductId, isPublished: !isPublished },
              } as const,
            ]
          : []),
        {
          icon: 'kiv-delete',
          label: $localize`:@@vendor_display_lib.product_gallery.remove:Remove`,
          isDestructive: true,
          event: { type: 'DELETE', orgProductId, orgVendorId },
        },
      ])
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((action) => this.emit(action));
  }
}
