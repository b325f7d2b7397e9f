import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { VendorHit } from '@repositories/search/vendor-search.service';
import type { VendorProjection } from '@repositories/vendor/vendor.service';
import { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { completeCard } from '@ui-kit/directory/complete-card';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import { TagWithLineageComponent } from '@ui-kit/tags/tag-with-lineage.component';
import { RelevanceComponent } from './relevance.component';
import type { CardContext, VendorCardEvent } from './vendor-list.view-model';

/** An exhibitor in the list of a desktop. Without an exhibitor, a loading skeleton. */
@Component({
  selector: 'kiv-vendor-lib-search-result-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ConnectOverlayDirective, FavoriteButtonComponent, MarkedTextComponent, MatIcon, RelevanceComponent, TagWithLineageComponent],
  templateUrl: './vendor-card.component.html',
  styleUrl: './vendor-card.component.scss',
})
export class VendorCardComponent {
  readonly hit = input<VendorHit>();
  readonly context = input<CardContext>();
  /** The user is jumping through the list: the star and the tags are drawn only once it stops. */
  readonly isPassing = input(false);
  readonly action = output<VendorCardEvent>();

  protected readonly isComplete = completeCard(this.isPassing);
  protected readonly description = computed(() => this.detail((vendor, context) => context.descriptionOf(vendor)));
  protected readonly place = computed(() => this.detail((vendor, context) => context.placeOf(vendor)));
  protected readonly marks = computed(() => this.detail((vendor, context) => context.marksOf(vendor)) ?? []);

  protected placeLabel(place: string): string {
    return $localize`:@@vendor_lib.search_result_card.hall_and_booth_aria_label:Hall and booth ${place}:place:`;
  }

  protected moreLabel(count: number): string {
    if (count === 1) return $localize`:@@vendor_lib.search_result_card.tag_aria_label_one:Open popup with 1 more tag`;
    return $localize`:@@vendor_lib.search_result_card.tag_aria_label_plus:Open popup with ${count}:count: more tags`;
  }

  private detail<T>(read: (vendor: VendorProjection, context: CardContext) => T): T | undefined {
    const [hit, context] = [this.hit(), this.context()];
    return hit && context && this.isComplete() ? read(hit.vendor, context) : undefined;
  }
}
