import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { ProductModel } from '@repositories/product/product.service';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import type { CardContext, ProductCardEvent } from './product-list.view-model';

/** A product in the list of a phone. Without a product, a loading skeleton. */
@Component({
  selector: 'kiv-product-lib-mobile-product-item',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MarkedTextComponent, TagComponent],
  template: `
    @if (product(); as product) {
      <h2>
        <button type="button" class="row" (click)="action.emit({ type: 'PRODUCT_CLICK', orgProductId: product.orgProductId })">
          <span class="words">
            <span class="title">
              <mv-marked-text class="name" [text]="product.name" [words]="context()?.words ?? []" />
              @if (context()?.isNew(product)) {
                <mv-tag tone="tint" i18n="@@product_lib.list.new">New</mv-tag>
              }
            </span>
            <ng-content />
          </span>
          @if (product.photo) {
            <img alt="" [src]="product.photo" />
          }
        </button>
      </h2>
    } @else {
      <div class="row">
        <span class="words"><i class="mv-bone"></i></span>
        <i class="picture mv-bone"></i>
      </div>
    }
  `,
  styleUrl: './product-row.component.scss',
})
export class ProductRowComponent {
  readonly product = input<ProductModel>();
  readonly context = input<CardContext>();
  readonly action = output<ProductCardEvent>();
}
