import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { LinkedVendorView } from '../../small-card/vendor-small-card-view';
import { VendorSmallCardComponent } from '../../small-card/vendor-small-card.component';
import type { VendorDisplayEvent } from '../vendor-display-view';
import { CardComponent } from './card.component';

const headings = {
  MAIN: $localize`:@@main_exhibitor:Main exhibitor`,
  CO: $localize`:@@co_exhibitor:Co-exhibitor`,
};

/** Exhibitors that share a booth with this one. MAIN: those at whose booth it is. CO: those at its own booth. */
@Component({
  selector: 'kiv-vendor-display-lib-linked-vendors-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, MatButton, VendorSmallCardComponent],
  template: `
    <mv-vendor-card [heading]="headings[kind()]">
      @for (vendor of vendors(); track vendor.orgVendorId) {
        <kiv-lecture-participant-lib-vendor-small-card
          [vendor]="vendor"
          (vendorClick)="action.emit({ type: 'VENDOR_CLICK', orgVendorId: vendor.orgVendorId, vendorRole: vendor.vendorRole })"
        />
      }
      @if (hasMore()) {
        <button matButton="outlined" type="button" i18n="@@more" (click)="action.emit({ type: 'SUB_EXHIBITORS_MORE' })">More</button>
      }
    </mv-vendor-card>
  `,
  styles: `
    button {
      margin-top: var(--mv-2);
    }
  `,
})
export class LinkedVendorsCardComponent {
  readonly kind = input.required<keyof typeof headings>();
  readonly vendors = input.required<readonly LinkedVendorView[]>();
  readonly hasMore = input(false);
  readonly action = output<VendorDisplayEvent>();

  protected readonly headings = headings;
}
