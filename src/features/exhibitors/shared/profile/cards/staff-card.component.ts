import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { StaffItemComponent } from '@features/participants/shared/contact/staff-item.component';
import { VendorAdminItemComponent } from '@features/participants/shared/contact/vendor-admin-item.component';
import { labelOf } from '@ui-kit/controls/label-of';
import { PersonComponent } from '@ui-kit/people/person.component';
import type { VendorDisplayEvent, VendorStaffView } from '../vendor-display-view';
import { CardComponent } from './card.component';

/** The staff of an exhibitor, with ways to contact them. */
@Component({
  selector: 'kiv-vendor-display-lib-staff-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, MatButton, PersonComponent, StaffItemComponent, VendorAdminItemComponent],
  template: `
    @let section = view();
    <mv-vendor-card [heading]="section.title">
      <ng-content ngProjectAs="[beside]" />
      @for (person of section.staff; track person.profileId) {
        <kiv-profile-lib-staff-item [staff]="person" (staffClick)="action.emit({ type: 'STAFF', action: $event })" />
      }
      @if (section.isLoading) {
        <mv-person />
      }
      @for (person of section.staffPending; track person.accountId) {
        <kiv-profile-lib-vendor-admin-item [view]="person">
          @if (person.toConfirm; as profileId) {
            @for (answer of answers; track answer.label) {
              <button
                matButton
                type="button"
                [attr.aria-label]="labelOf(answer.label, person.email)"
                (click)="action.emit({ type: 'STAFF_ANSWER', accountId: person.accountId, profileId, isAccepted: answer.isAccepted })"
              >
                {{ answer.label }}
              </button>
            }
          }
        </kiv-profile-lib-vendor-admin-item>
      }
      @if (!section.staff.length && !section.staffPending.length && !section.isLoading) {
        <p i18n="@@vendor_display_lib.staff_card.empty_description">No staff added yet</p>
      }
    </mv-vendor-card>
  `,
  styleUrl: './people-card.scss',
})
export class StaffCardComponent {
  readonly view = input.required<VendorStaffView>();
  readonly action = output<VendorDisplayEvent>();

  protected readonly labelOf = labelOf;
  protected readonly answers = [
    { label: $localize`:@@agenda_lib.detail.action.accept:Accept`, isAccepted: true },
    { label: $localize`:@@agenda_lib.detail.action.decline:Decline`, isAccepted: false },
  ];
}
