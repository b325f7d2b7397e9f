import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { VendorAdminItemComponent } from '@features/participants/shared/contact/vendor-admin-item.component';
import { labelOf } from '@ui-kit/controls/label-of';
import type { StaffAnswer, VendorPendingView } from '../vendor-display-view';

/** Those who are not on the staff of an exhibitor yet, and whether they work there. */
@Component({
  selector: 'mv-pending-staff',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, VendorAdminItemComponent],
  template: `
    @for (person of people(); track person.accountId) {
      <kiv-profile-lib-vendor-admin-item [view]="person">
        @if (person.toConfirm; as profileId) {
          @for (it of answers; track it.label) {
            <button
              matButton
              type="button"
              [attr.aria-label]="labelOf(it.label, person.email)"
              (click)="answer.emit({ accountId: person.accountId, profileId, isAccepted: it.isAccepted })"
            >
              {{ it.label }}
            </button>
          }
        }
      </kiv-profile-lib-vendor-admin-item>
    }
  `,
  styleUrl: './people-card.scss',
})
export class PendingStaffComponent {
  readonly people = input.required<readonly VendorPendingView[]>();
  readonly answer = output<StaffAnswer>();

  protected readonly labelOf = labelOf;
  protected readonly answers = [
    { label: $localize`:@@agenda_lib.detail.action.accept:Accept`, isAccepted: true },
    { label: $localize`:@@agenda_lib.detail.action.decline:Decline`, isAccepted: false },
  ];
}
