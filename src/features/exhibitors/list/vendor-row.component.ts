/*
 * Draws one exhibitor as a single large button with its name, place and logo. The parent passes a
 * hit and the context shared by the list, which supplies the searched words to mark, the letter
 * heading and the place. A click is sent up as a VENDOR_CLICK event with the exhibitor's id; the
 * row does not navigate by itself.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { VendorHit } from '@repositories/search/vendor-search.service';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import type { CardContext, VendorCardEvent } from './vendor-list.view-model';

/** An exhibitor in the list of a phone, below its letter if it is the first one. Without an exhibitor, a loading skeleton. */
@Component({
  selector: 'kiv-vendor-lib-mobile-vendor-item',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MarkedTextComponent, MatIcon],
  template: `
    @if (hit()?.vendor; as vendor) {
      @let words = context()?.words ?? [];
      @if (context()?.letterOf(vendor); as letter) {
        <h2>{{ letter }}</h2>
      }
      <h3>
        <button type="button" class="row" (click)="action.emit({ type: 'VENDOR_CLICK', orgVendorId: vendor.orgVendorId })">
          <span class="words">
            <mv-marked-text class="name" [text]="vendor.name" [words]="words" />
            @if (place(); as place) {
              <span class="place"><mat-icon svgIcon="kiv-location" /><mv-marked-text [text]="place" [words]="words" /></span>
            }
            <ng-content />
          </span>
          @if (vendor.photo; as logo) {
            <img alt="" [src]="logo" />
          }
        </button>
      </h3>
    } @else {
      <div class="row">
        <span class="words"><i class="mv-bone"></i><i class="mv-bone"></i></span>
        <i class="logo mv-bone"></i>
      </div>
    }
  `,
  styleUrl: './vendor-row.component.scss',
})
export class VendorRowComponent {
  /**
   * Left undefined while the exhibitor is not loaded, which selects the skeleton branch of the
   * template.
   */
  readonly hit = input<VendorHit>();
  readonly context = input<CardContext>();
  readonly action = output<VendorCardEvent>();

  /**
   * Undefined if the hit, the context or a place is missing, and the template then leaves out the
   * whole location line, icon included.
   */
  protected readonly place = computed(() => {
    const [hit, context] = [this.hit(), this.context()];
    return hit && context?.placeOf(hit.vendor)?.label;
  });
}
