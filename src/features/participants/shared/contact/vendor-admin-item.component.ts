import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { PersonComponent } from '@ui-kit/people/person.component';
import { TagComponent } from '@ui-kit/tags/tag.component';

/** Somebody who edits an exhibitor, or was invited to work for it. */
export interface VendorAdminItemView {
  readonly photo: string;
  readonly email: string;
  /** The name, if there is one beside the address. */
  readonly secondLine?: string;
  /** Has not accepted the invitation yet. */
  readonly isNotJoined: boolean;
}

@Component({
  selector: 'kiv-profile-lib-vendor-admin-item',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PersonComponent, TagComponent],
  template: `
    <mv-person [person]="{ photo: view().photo, fullName: view().email, secondLine: view().secondLine }">
      @if (view().isNotJoined) {
        <mv-tag tone="warning" i18n="@@profile_lib.vendor_admin_item.not_joined_yet">Not joined yet</mv-tag>
      }
    </mv-person>
    <div class="beside"><ng-content /></div>
  `,
  styles: `
    @use '../../../../ui-kit/people/person-row';

    :host {
      @include person-row.row;
      flex-wrap: wrap;
      padding: var(--mv-2);
    }

    mv-person {
      flex: 1 0 max-content;
      max-width: 100%;
    }

    .beside {
      margin-inline-start: auto;

      &:empty {
        display: none;
      }
    }
  `,
})
export class VendorAdminItemComponent {
  readonly view = input.required<VendorAdminItemView>();
}
