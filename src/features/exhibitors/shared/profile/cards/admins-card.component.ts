import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { VendorAdminItemComponent } from '@features/participants/shared/contact/vendor-admin-item.component';
import type { VendorDisplayView } from '../vendor-display-view';
import { PersonComponent } from '@ui-kit/people/person.component';
import { CardComponent } from './card.component';

/** Those who may edit the page of an exhibitor. */
@Component({
  selector: 'kiv-vendor-display-lib-admins-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, PersonComponent, VendorAdminItemComponent],
  template: `
    <mv-vendor-card heading="Company Admins" i18n-heading="@@vendor_display_lib.admin_card.title">
      <ng-content ngProjectAs="[beside]" />
      @for (admin of view().accounts; track admin.accountId) {
        <kiv-profile-lib-vendor-admin-item [view]="admin" />
      }
      @if (view().isLoading) {
        <mv-person />
      } @else if (!view().accounts.length) {
        <p i18n="@@vendor_display_lib.admin_card.empty_description">No admin added yet</p>
      }
    </mv-vendor-card>
  `,
  styleUrl: './people-card.scss',
})
export class AdminsCardComponent {
  readonly view = input.required<NonNullable<VendorDisplayView['admins']>>();
}
