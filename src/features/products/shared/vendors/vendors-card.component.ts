import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import type { LinkedVendorView } from '@features/exhibitors/shared/small-card/vendor-small-card-view';
import { VendorSmallCardComponent } from '@features/exhibitors/shared/small-card/vendor-small-card.component';
import type { VendorRole } from '@repositories/organization/vendor-role';
import { CardTitleComponent } from '@ui-kit/layout/card-title.component';

/** Opens the page of an exhibitor, by `VendorLibRouteService.gotoDetail`. */
export interface VendorClickEvent {
  readonly type: 'VENDOR_CLICK';
  readonly orgVendorId: OrgVendorId;
  readonly vendorRole: VendorRole;
}

/** The exhibitors of a product. Takes no space without any. */
@Component({
  selector: 'kiv-product-lib-vendors-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardTitleComponent, VendorSmallCardComponent],
  template: `
    @if (vendors().length) {
      <layout-lib-card-title title="Associated company" i18n-title="@@product_lib.vendors_card.associated_company" />
      <div class="grid">
        @for (vendor of vendors(); track vendor.orgVendorId) {
          <kiv-lecture-participant-lib-vendor-small-card
            [vendor]="vendor"
            (vendorClick)="vendorClick.emit({ type: 'VENDOR_CLICK', orgVendorId: vendor.orgVendorId, vendorRole: vendor.vendorRole })"
          />
        }
      </div>
    }
  `,
  styles: `
    .grid {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(15rem, 100%), 1fr));
      gap: 0 var(--mv-5);
    }
  `,
  host: { '[hidden]': '!vendors().length' },
})
export class VendorsCardComponent {
  readonly vendors = input<readonly LinkedVendorView[]>([]);
  readonly vendorClick = output<VendorClickEvent>();
}
