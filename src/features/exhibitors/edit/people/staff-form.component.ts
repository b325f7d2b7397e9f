/*
 * Edits the team of an exhibitor as one form value with two lists, the staff known by profile and
 * the pending staff known by account. The field below makes this value out of the exhibitor and
 * turns it into an update again, while sectionForm builds the form, follows the exhibitor and
 * saves. The people picker changes the value, and the line next to the buttons counts who is in
 * it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { differing } from '@core/forms/merge';
import type { FormValues } from '@core/forms/record-form';
import { LoginService } from '@core/session/login.service';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { editsByLink } from '../../shared/profile/edits-by-link';
import { sectionForm } from '../section-dialog';
import { PeoplePickerComponent } from './people-picker.component';
import type { ChosenPeople } from './people-picker.view-model';

const fields = {
  people: {
    read: ({ staff, staffPending }: VendorSource): ChosenPeople => ({ profiles: staff, accounts: staffPending }),
    // The stored lists go in first and the new ones second. Both sides need the same keys, staff
    // and staffPending, for differing() to compare like with like.
    send: ({ profiles, accounts }: ChosenPeople, _: FormValues, stored: ChosenPeople): VendorUpdate =>
      differing({ staff: stored.profiles, staffPending: stored.accounts }, { staff: profiles, staffPending: accounts }),
  },
};

/** The people whom an exhibitor's page shows as its team. */
@Component({
  selector: 'kiv-form-edit-vendor-lib-staff-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PeoplePickerComponent, ReactiveFormsModule, SegmentedFormComponent],
  template: `
    <kiv-segmented-form
      i18n-label="@@form_edit_vendor_lib.dialog.edit_company_staff"
      label="Edit - Company Staff"
      [formGroup]="form.group"
      [save]="save"
    >
      <kiv-form-person-list-lib-people-picker
        i18n-searchLabel="@@form_edit_vendor_lib.staff.search"
        searchLabel="Search participants"
        [orgId]="data.vendorSource.orgVendorId.orgId"
        [formControl]="form.group.controls.people"
      >
        @if (isByLink) {
          <p i18n="@@form_edit_vendor_lib.staff.by_link">
            Visitors see new staff once they have joined the event, and the organiser or an admin of your company has confirmed them.
          </p>
        }
      </kiv-form-person-list-lib-people-picker>
      <p slot="actions" role="status">
        {{ people().profiles.length + people().accounts.length }}&nbsp;<ng-container i18n="@@edit_vendor_lib.dialog.selected"
          >selected</ng-container
        >
      </p>
    </kiv-segmented-form>
  `,
  styles: `
    kiv-form-person-list-lib-people-picker > p {
      margin: 0 var(--side) var(--mv-3);
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }
  `,
})
export class StaffFormComponent extends sectionForm(fields) {
  /**
   * Worked out once when the form opens. It can use data because the fields of the base class are
   * set before these.
   */
  protected readonly isByLink = editsByLink(inject(LoginService), this.data.vendorSource, this.data.organization);
  /**
   * valueChanges emits only on a change, so without the initial value people() would be undefined
   * at first and the count in the template would fail. With 2 profiles and 1 account it shows 3.
   */
  protected readonly people = toSignal(this.form.group.controls.people.valueChanges, { initialValue: this.form.values.people });
}
