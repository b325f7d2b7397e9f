import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { DirectoryCardsDirective } from '@ui-kit/directory/directory-cards.directive';
import { DirectoryListComponent, type EmptyText } from '@ui-kit/directory/directory-list.component';
import { FavoriteMemoComponent } from '@ui-kit/favorites/favorite-memo.component';
import type { PositionQuery } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import type { Observable } from 'rxjs';
import type { FoundProduct } from '../data/product-directory.service';
import { ProductCardComponent } from './product-card.component';
import type { ProductListEvent, ProductListView } from './product-list.view-model';
import { ProductRowComponent } from './product-row.component';

const emptyTexts: Readonly<Record<NonNullable<ProductListView['products']['empty']>, EmptyText>> = {
  NO_FAVORITES: {
    heading: $localize`:@@participant_lib.list.no_favorites:No favourites yet`,
    text: $localize`:@@product_lib.list.no_favorites_text:Press the star of a product to find it here.`,
  },
  NO_MATCH: {
    heading: $localize`:@@product_lib.list.no_match:No products found`,
    text: $localize`:@@product_lib.list.no_match_text:Try other words, or fewer filters.`,
    button: $localize`:@@product_lib.list.show_all:Show all products`,
  },
  NONE: {
    heading: $localize`:@@product_lib.list.none:No products yet`,
    text: $localize`:@@product_lib.list.none_text:They appear here as soon as exhibitors publish them.`,
  },
};

/** What was found: cards on a desktop, rows on a phone. */
@Component({
  selector: 'kiv-product-lib-search-results',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DirectoryCardsDirective, DirectoryListComponent, FavoriteMemoComponent, ProductCardComponent, ProductRowComponent],
  templateUrl: './product-results.component.html',
  styles: `
    :host {
      display: block;
    }
  `,
})
export class ProductResultsComponent {
  readonly view = input.required<ProductListView>();
  /** The part of the page that scrolls. */
  readonly scroller = input.required<HTMLElement>();
  readonly scrollPosition = input.required<Observable<PositionQuery<readonly FoundProduct[]>>>();
  readonly action = output<ProductListEvent>();

  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  protected readonly emptyTexts = emptyTexts;
  protected readonly id = ({ orgProductId }: FoundProduct) => orgProductId;
}
