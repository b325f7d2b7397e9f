import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { VendorAdminItemComponent } from '@features/participants/shared/contact/vendor-admin-item.component';
import type { VendorAccountView } from '../vendor-display-view';
import { CardComponent } from './card.component';

/** Those who may edit the page of an exhibitor. */
@Component({
  selector: 'kiv-vendor-display-lib-admins-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, VendorAdminItemComponent],
  template: `
    <mv-vendor-card heading="Company Admins" i18n-heading="@@vendor_display_lib.admin_card.title">
      <ng-content ngProjectAs="[beside]" />
      @for (admin of view(); track admin.accountId) {
        <kiv-profile-lib-vendor-admin-item [view]="admin" />
      } @empty {
        <p i18n="@@vendor_display_lib.admin_card.empty_description">No admin added yet</p>
      }
    </mv-vendor-card>
  `,
  styleUrl: './people-card.scss',
})
export class AdminsCardComponent {
  readonly view = input.required<readonly VendorAccountView[]>();
}
