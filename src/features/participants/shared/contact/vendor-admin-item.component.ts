import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { PersonComponent } from '@ui-kit/people/person.component';
import { TagComponent } from '@ui-kit/tags/tag.component';

/** Somebody who was invited to work for an exhibitor, and of whom only the e-mail address is known. */
export interface VendorAdminItemView {
  readonly photo: string;
  readonly email: string;
  /** Has not accepted the invitation yet. */
  readonly isNotJoined: boolean;
}

@Component({
  selector: 'kiv-profile-lib-vendor-admin-item',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PersonComponent, TagComponent],
  template: `
    <mv-person [person]="{ photo: view().photo, fullName: view().email }">
      @if (view().isNotJoined) {
        <mv-tag tone="warning" i18n="@@profile_lib.vendor_admin_item.not_joined_yet">Not joined yet</mv-tag>
      }
    </mv-person>
  `,
  styles: `
    @use '../../../../ui-kit/people/person-row';

    :host {
      @include person-row.row;
      padding-inline: var(--mv-2);
    }
  `,
})
export class VendorAdminItemComponent {
  readonly view = input.required<VendorAdminItemView>();
}
