/*
 * Edits which accounts are admins of an exhibitor, with the people picker as the only control.
 * Each choice reaches the form control, from which `chosen` feeds the count and the warning. The
 * validator keeps users who are not organisers from leaving the list empty, while removing oneself
 * is only warned about.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { LoginService } from '@core/session/login.service';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { sectionForm } from '../section-dialog';
import { PeoplePickerComponent } from './people-picker.component';
import type { ChosenPeople } from './people-picker.view-model';

const fields = {
  people: {
    // The picker deals in profiles and accounts, but admins are accounts only. So `profiles`
    // starts empty here and `send` leaves it out. The template also sets `onlyContacts`, which
    // keeps participants from being offered.
    read: ({ admins }: VendorSource): ChosenPeople => ({ profiles: [], accounts: admins }),
    send: ({ accounts }: ChosenPeople): VendorUpdate => ({ admins: accounts }),
  },
};

/** The accounts that may edit the exhibitor. */
@Component({
  selector: 'kiv-form-edit-vendor-lib-admins-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PeoplePickerComponent, ReactiveFormsModule, SegmentedFormComponent],
  template: `
    <kiv-segmented-form
      i18n-label="@@edit_vendor_lib.admins_form.title"
      label="Edit - Company Admins"
      [formGroup]="form.group"
      [save]="save"
    >
      <kiv-form-person-list-lib-people-picker
        i18n-searchLabel="@@form_edit_vendor_lib.admins_form.search"
        searchLabel="Search contacts"
        [onlyContacts]="true"
        [orgId]="data.vendorSource.orgVendorId.orgId"
        [formControl]="form.group.controls.people"
      >
        @if (losesRights()) {
          <p class="warning" role="status">
            @if (chosen().accounts.length) {
              <ng-container i18n="@@edit_vendor_lib.admins_form.without_yourself">
                You have taken yourself out. Once this is saved, you can no longer edit this exhibitor.
              </ng-container>
            } @else {
              <ng-container i18n="@@org_admin.config_lib.organiser_missing">Please keep at least one person.</ng-container>
            }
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
export class AdminsFormComponent extends sectionForm(fields) {
  /**
   * Read once when the form is created, and compared with the chosen accounts in `losesRights`.
   */
  private readonly accountId = inject(LoginService).accountId();

  /**
   * `valueChanges` does not emit the value a control starts with, so the form's first values are
   * given as the initial value. Otherwise the count in the template would have nothing to read
   * before the first edit.
   */
  protected readonly chosen = toSignal(this.form.group.controls.people.valueChanges, { initialValue: this.form.values.people });
  /** Organisers can always edit it. */
  protected readonly losesRights = computed(() => {
    // Applied to the choice and to what is stored, because only somebody who was an admin before
    // can lose the right. With 'a' and 'me' stored and only 'a' chosen, 'me' is warned; if 'me'
    // was not stored, there is no warning. Choosing oneself again takes it back.
    const isAmong = ({ accounts }: ChosenPeople) => accounts.includes(this.accountId ?? '');
    return !this.data.organization.iAmAdmin && !isAmong(this.chosen()) && isAmong(this.form.stored.people);
  });

  constructor() {
    super();
    const { iAmAdmin: isOrganiser } = this.data.organization;
    // The validator closes over this control and reads its value at each check, so it sees the
    // latest choice. `isOrganiser`, however, is fixed when the form is created.
    const { people } = this.form.group.controls;
    // Without anybody, only the organisers could edit it and answer its visitors.
    people.addValidators(() => (isOrganiser || people.value.accounts.length ? null : { required: true }));
  }
}
