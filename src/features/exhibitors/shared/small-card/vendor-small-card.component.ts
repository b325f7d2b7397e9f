import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';

export interface VendorSmallCardView {
  readonly name: string;
  readonly photo?: string;
  readonly hallAndBooth?: string;
}

/** An exhibitor as a single row, on the page of something that the exhibitor takes part in. */
@Component({
  selector: 'kiv-lecture-participant-lib-vendor-small-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    @let view = vendor();
    <button type="button" [title]="view.name" (click)="vendorClick.emit()">
      <span class="logo">
        @if (view.photo) {
          <img alt="" [src]="view.photo" />
        } @else {
          <mat-icon svgIcon="kiv-exhibitor" />
        }
      </span>
      <span class="words">
        <b>{{ view.name }}</b>
        @if (view.hallAndBooth) {
          <span class="place"><mat-icon svgIcon="kiv-location" />{{ view.hallAndBooth }}</span>
        }
      </span>
    </button>
  `,
  styleUrl: './vendor-small-card.component.scss',
})
export class VendorSmallCardComponent {
  readonly vendor = input.required<VendorSmallCardView>();
  readonly vendorClick = output();
}
