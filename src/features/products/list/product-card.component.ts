import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { ProductModel } from '@repositories/product/product.service';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { completeCard } from '@ui-kit/directory/complete-card';
import { ArcadeComponent } from '@ui-kit/images/arcade.component';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { MarkTagsComponent } from '../shared/marks/mark-tags.component';
import type { CardContext, ProductCardEvent } from './product-list.view-model';

/** A product in the list of a desktop. Without a product, a loading skeleton. */
@Component({
  selector: 'kiv-product-lib-search-result-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ArcadeComponent, FavoriteButtonComponent, MarkedTextComponent, MarkTagsComponent, TagComponent],
  templateUrl: './product-card.component.html',
  styleUrl: './product-card.component.scss',
})
export class ProductCardComponent {
  readonly product = input<ProductModel>();
  readonly context = input<CardContext>();
  /** The user is jumping through the list: the star and the tags are drawn only once it stops. */
  readonly isPassing = input(false);
  readonly action = output<ProductCardEvent>();

  protected readonly isComplete = completeCard(this.isPassing);
  protected readonly marks = computed(() => this.detail((product, context) => context.marksOf(product)));
  protected readonly vendors = computed(() => this.detail((product, context) => context.vendorsOf(product)));

  private detail<T>(read: (product: ProductModel, context: CardContext) => readonly T[]): readonly T[] {
    const [product, context] = [this.product(), this.context()];
    return product && context && this.isComplete() ? read(product, context) : [];
  }
}
