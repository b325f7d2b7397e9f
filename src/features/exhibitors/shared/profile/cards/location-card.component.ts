import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { VendorDisplayEvent, VendorLocationView } from '../vendor-display-view';
import { CardComponent } from './card.component';

/** The booths of an exhibitor. Those on the event's map lead there. */
@Component({
  selector: 'kiv-vendor-display-lib-location-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, MatIcon, NgTemplateOutlet],
  template: `
    <mv-vendor-card heading="Location" i18n-heading="@@vendor_detail_lib.location_card.title">
      @for (place of view().places; track $index) {
        @if (place.mapRef; as ref) {
          <button
            type="button"
            class="place"
            (click)="
              action.emit({
                type: 'MAP_LINK_CLICK',
                orgVendorId: view().orgVendorId,
                orgMapLayerId: ref.orgMapLayerId,
                orgMapFeatureId: ref.orgMapFeatureId,
              })
            "
          >
            <ng-container [ngTemplateOutlet]="numbers" [ngTemplateOutletContext]="{ $implicit: place }" />
            <span class="map"><mat-icon svgIcon="kiv-location" /></span>
          </button>
        } @else {
          <div class="place"><ng-container [ngTemplateOutlet]="numbers" [ngTemplateOutletContext]="{ $implicit: place }" /></div>
        }
      }
    </mv-vendor-card>

    <ng-template #numbers let-place>
      @if (place.hall) {
        <span class="number">
          <span i18n="@@vendor_lib.location.hall">Hall Number</span>
          <b [title]="place.hall">{{ place.hall }}</b>
        </span>
      }
      @if (place.booth) {
        <span class="number">
          <span i18n="@@vendor_lib.location.booth">Booth Number</span>
          <b [title]="place.booth">{{ place.booth }}</b>
        </span>
      }
      @if (place.name) {
        <b class="name">{{ place.name }}</b>
      }
    </ng-template>
  `,
  styleUrl: './location-card.component.scss',
})
export class LocationCardComponent {
  readonly view = input.required<VendorLocationView>();
  readonly action = output<VendorDisplayEvent>();
}
