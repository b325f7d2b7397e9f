import { ChangeDetectionStrategy, Component } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { changedIds } from '../changed-ids';
import { SectionForm } from '../section-dialog';
import { PeoplePickerComponent } from './people-picker.component';
import type { ChosenPeople } from './people-picker.view-model';

/** The people whom an exhibitor's page shows as its team. */
@Component({
  selector: 'kiv-form-edit-vendor-lib-staff-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PeoplePickerComponent, ReactiveFormsModule, SegmentedFormComponent],
  template: `
    <kiv-segmented-form
      i18n-label="@@form_edit_vendor_lib.dialog.edit_company_staff"
      label="Edit - Company Staff"
      [formGroup]="form"
      [save]="save"
    >
      <kiv-form-person-list-lib-people-picker
        i18n-searchLabel="@@form_edit_vendor_lib.staff.search"
        searchLabel="Search participants"
        [orgId]="data.vendorSource.orgVendorId.orgId"
        [formControl]="form.controls.people"
      />
      <p slot="actions" role="status">
        {{ people().profiles.length + people().accounts.length }}&nbsp;<ng-container i18n="@@edit_vendor_lib.dialog.selected"
          >selected</ng-container
        >
      </p>
    </kiv-segmented-form>
  `,
})
export class StaffFormComponent extends SectionForm {
  private readonly staff: ChosenPeople = { profiles: this.data.vendorSource.staff, accounts: this.data.vendorSource.staffPending };
  protected readonly form = new FormGroup({ people: new FormControl(this.staff, { nonNullable: true }) });
  protected readonly people = toSignal(this.form.controls.people.valueChanges, { initialValue: this.staff });

  protected changes(): VendorUpdate {
    const { profiles, accounts } = this.form.getRawValue().people;
    return {
      ...changedIds('staff', this.staff.profiles, profiles),
      ...changedIds('staffPending', this.staff.accounts, accounts),
    };
  }
}
