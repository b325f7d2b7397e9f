/*
 * Hands the exhibitors found by a search to a template that shows them as cards or rows. Data
 * comes in through the three required inputs, and what the user does leaves through the single
 * `action` output, so the parent keeps the list's state and this component holds none of its own.
 * The fields below the inputs give the template the device check, the wording for an empty list
 * and the way to identify a hit.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { VendorHit } from '@repositories/search/vendor-search.service';
import { DirectoryCardsDirective } from '@ui-kit/directory/directory-cards.directive';
import { DirectoryListComponent, type EmptyText } from '@ui-kit/directory/directory-list.component';
import { FavoriteMemoComponent } from '@ui-kit/favorites/favorite-memo.component';
import type { PositionQuery } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import type { Observable } from 'rxjs';
import { VendorCardComponent } from './vendor-card.component';
import type { VendorListEvent, VendorListView } from './vendor-list.view-model';
import { VendorRowComponent } from './vendor-row.component';

/**
 * Keyed by the reasons the view model can give for an empty list, so a reason added there does not
 * compile until it has texts here. Only NO_MATCH has a button, because words and filters can be
 * undone from the list.
 */
const emptyTexts: Readonly<Record<NonNullable<VendorListView['vendors']['empty']>, EmptyText>> = {
  NO_FAVORITES: {
    heading: $localize`:@@participant_lib.list.no_favorites:No favourites yet`,
    text: $localize`:@@vendor_lib.list.no_favorites_text:Mark exhibitors with a star to find them here.`,
  },
  NO_MATCH: {
    heading: $localize`:@@tag_lib.select.nothing_found:Nothing found`,
    text: $localize`:@@product_lib.list.no_match_text:Try other words, or fewer filters.`,
    button: $localize`:@@vendor_lib.list.show_all:Show all`,
  },
  NONE: {
    heading: $localize`:@@vendor_lib.list.none:Nobody here yet`,
    text: $localize`:@@vendor_lib.list.none_text:They appear here as soon as the organisers publish them.`,
  },
};

/** What was found: cards on a desktop, rows on a phone. */
@Component({
  selector: 'kiv-vendor-lib-search-results',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DirectoryCardsDirective, DirectoryListComponent, FavoriteMemoComponent, VendorCardComponent, VendorRowComponent],
  templateUrl: './vendor-results.component.html',
  styles: `
    :host {
      display: block;
    }
  `,
})
export class VendorResultsComponent {
  readonly view = input.required<VendorListView>();
  /** The part of the page that scrolls. */
  readonly scroller = input.required<HTMLElement>();
  /**
   * The stream itself is the input: a new position arrives through it without the input changing.
   */
  readonly scrollPosition = input.required<Observable<PositionQuery<readonly VendorHit[]>>>();
  readonly action = output<VendorListEvent>();

  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  protected readonly emptyTexts = emptyTexts;
  /**
   * Identifies a hit by its exhibitor, not by the hit object or its place in the list.
   */
  protected readonly id = ({ vendor }: VendorHit) => vendor.orgVendorId;
}
