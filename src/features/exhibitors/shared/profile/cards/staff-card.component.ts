/*
 * Lists an exhibitor's staff, then a placeholder while more are loading, then the people still to
 * be confirmed. The text for an empty list appears only when both lists are empty and nothing is
 * loading, so that it does not flash up before the staff arrive. Clicks on staff and answers about
 * pending people leave through the same output, told apart by their type; nothing is changed here.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { StaffItemComponent } from '@features/participants/shared/contact/staff-item.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import type { VendorDisplayEvent, VendorStaffView } from '../vendor-display-view';
import { CardComponent } from './card.component';
import { PendingStaffComponent } from './pending-staff.component';

/** The staff of an exhibitor, with ways to contact them. */
@Component({
  selector: 'kiv-vendor-display-lib-staff-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CardComponent, PendingStaffComponent, PersonComponent, StaffItemComponent],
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
      @if (section.staffPending.length) {
        <mv-pending-staff [people]="section.staffPending" (answer)="action.emit({ type: 'STAFF_ANSWER', ...$event })" />
      }
      @if (!section.staff.length && !section.staffPending.length && !section.isLoading) {
        <p i18n="@@vendor_display_lib.staff_card.empty_description">No staff added yet</p>
        <p i18n="@@vendor_display_lib.staff_card.unreachable">
          Without staff, visitors cannot write to this company. Its admins do not count as staff.
        </p>
      }
    </mv-vendor-card>
  `,
  styleUrl: './people-card.scss',
})
export class StaffCardComponent {
  readonly view = input.required<VendorStaffView>();
  /**
   * STAFF nests the inner event under action, whereas STAFF_ANSWER spreads the answer's own fields
   * into the event.
   */
  readonly action = output<VendorDisplayEvent>();
}
