import { FormGroup } from '@angular/forms';
import { contactForm } from '@features/exhibitors/shared/contact-form/contact-form';
import type { VendorCreation, VendorUpdate } from '@repositories/vendor/vendor.api';
import { control, fill, groupOf, withStored } from '../../card/stored-values';
import {
  blankVendor,
  changesOf,
  creationOf,
  initialValue,
  newValue,
  type VendorContent,
  type VendorFormValue,
  type VendorProfile,
  type VendorVersion,
} from './vendor-form-model';

/** The form of an exhibitor. It knows what is stored, and keeps what was typed in each of the two versions. */
export class VendorForm {
  readonly group;
  private readonly blank;
  private stored: VendorContent;
  private shown: VendorFormValue;

  /** Needs an injection context. */
  constructor(private readonly orgId: string) {
    this.blank = this.stored = blankVendor(orgId);
    const shown = (this.shown = initialValue(this.blank, orgId));
    this.group = new FormGroup({
      official: profileGroup(shown.official),
      submitted: profileGroup(shown.submitted),
      basic: groupOf(shown.basic),
      participation: groupOf(shown.participation),
      people: groupOf(shown.people),
      meetings: groupOf(shown.meetings),
      media: groupOf(shown.media),
      classification: groupOf(shown.classification),
      customData: groupOf(shown.customData),
      internal: groupOf(shown.internal),
    });
    const { adminName } = this.group.controls.basic.controls;
    adminName.addValidators(({ value }) => (value.trim().isEmpty() ? { isNameEmpty: true } : null));
    adminName.updateValueAndValidity();
    this.choose('official');
  }

  get value(): VendorFormValue {
    return this.group.getRawValue();
  }

  /** Takes over what is stored now. What the user has changed stays. */
  show(vendor: VendorContent): void {
    this.stored = vendor;
    this.take(initialValue(vendor, this.orgId));
  }

  /** Takes over what a new exhibitor starts with in this event. */
  start(event: Parameters<typeof newValue>[1]): void {
    this.take(newValue(this.blank, event));
  }

  /** The version that can be edited. An error in the other one, which nobody sees, does not count. */
  choose(version: VendorVersion): void {
    const { [version]: shown, [otherThan(version)]: hidden } = this.group.controls;
    // Whether something was typed in the form is not for these two to change.
    hidden.disable({ onlySelf: true });
    shown.enable({ onlySelf: true });
    this.group.updateValueAndValidity();
  }

  /** The other version has changes that are not saved with this one. */
  hasMoreThan(version: VendorVersion): boolean {
    return this.group.controls[otherThan(version)].dirty;
  }

  /** The version was saved, with all that has no versions. What was typed in the other one stays. */
  settle(version: VendorVersion): void {
    const other = otherThan(version);
    this.shown = { ...this.value, [other]: this.shown[other] };
    this.take(initialValue(this.stored, this.orgId));
  }

  changes(version: VendorVersion): VendorUpdate {
    return changesOf(this.stored, this.orgId, this.value, version);
  }

  creation(): VendorCreation {
    return creationOf(this.blank, this.value);
  }

  private take(next: VendorFormValue): void {
    fill(this.group, withStored(this.value, this.shown, next));
    this.shown = next;
  }
}

function otherThan(version: VendorVersion): VendorVersion {
  return version === 'official' ? 'submitted' : 'official';
}

function profileGroup({ name, description, contact }: VendorProfile) {
  return new FormGroup({ name: control(name), description: control(description), contact: contactForm(contact) });
}
