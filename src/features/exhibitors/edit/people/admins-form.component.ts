import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { LoginService } from '@core/session/login.service';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { changedIds } from '../changed-ids';
import { SectionForm } from '../section-dialog';
import { PeoplePickerComponent } from './people-picker.component';
import type { ChosenPeople } from './people-picker.view-model';

/** The accounts that may edit the exhibitor. */
@Component({
  selector: 'kiv-form-edit-vendor-lib-admins-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PeoplePickerComponent, ReactiveFormsModule, SegmentedFormComponent],
  template: `
    <kiv-segmented-form i18n-label="@@edit_vendor_lib.admins_form.title" label="Edit - Company Admins" [formGroup]="form" [save]="save">
      <kiv-form-person-list-lib-people-picker
        i18n-searchLabel="@@form_edit_vendor_lib.admins_form.search"
        searchLabel="Search contacts"
        [onlyContacts]="true"
        [orgId]="data.vendorSource.orgVendorId.orgId"
        [formControl]="form.controls.people"
      >
        @if (losesRights()) {
          <p class="warning" role="status" i18n="@@edit_vendor_lib.admins_form.without_yourself">
            You have taken yourself out. Once this is saved, you can no longer edit this exhibitor.
          </p>
        }
      </kiv-form-person-list-lib-people-picker>
      <p slot="actions" role="status">
        {{ chosen().accounts.length }}&nbsp;<ng-container i18n="@@edit_vendor_lib.dialog.selected">selected</ng-container>
      </p>
    </kiv-segmented-form>
  `,
  styles: `
    .warning {
      margin: 0 var(--side) var(--mv-3);
      padding: var(--mv-3) var(--mv-4);
      border-radius: var(--mv-r-m);
      background: var(--mv-warning-tint);
      color: var(--mv-warning);
      font: var(--mv-body-s);
    }
  `,
})
export class AdminsFormComponent extends SectionForm {
  private readonly accountId = inject(LoginService).accountId();
  private readonly admins = this.data.vendorSource.admins;
  protected readonly form = new FormGroup({
    people: new FormControl<ChosenPeople>({ profiles: [], accounts: this.admins }, { nonNullable: true }),
  });

  protected readonly chosen = toSignal(this.form.controls.people.valueChanges, { initialValue: this.form.controls.people.value });
  /** Organisers can always edit it. */
  protected readonly losesRights = computed(() => {
    const isAmong = (accountIds: readonly string[]) => accountIds.includes(this.accountId ?? '');
    return !this.data.organization.iAmAdmin && isAmong(this.admins) && !isAmong(this.chosen().accounts);
  });

  protected changes(): VendorUpdate {
    return changedIds('admins', this.admins, this.form.getRawValue().people.accounts);
  }
}
