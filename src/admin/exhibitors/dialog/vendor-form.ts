/*
 * Keeps the controls of the exhibitor form together with the stored content they are compared
 * with. It starts from a blank exhibitor; then show fills in a stored one, or start the defaults
 * of the event. changes compares the current value with what show received last, while creation
 * works from the blank. The handling of values while they are edited lies in VersionedForm, which
 * gets each new starting value through take or takeSaved.
 */
import { FormGroup } from '@angular/forms';
import { contactForm } from '@features/exhibitors/shared/contact-form/contact-form';
import type { VendorCreation, VendorUpdate } from '@repositories/vendor/vendor.api';
import { control, groupOf } from '../../card/stored-values';
import { type Version, VersionedForm } from '../../card/versioned-form';
import {
  blankVendor,
  changesOf,
  creationOf,
  initialValue,
  newValue,
  type VendorContent,
  type VendorFormValue,
  type VendorProfile,
} from './vendor-form-model';

/** The form of an exhibitor. It knows what is stored. */
export class VendorForm extends VersionedForm<VendorFormValue, ReturnType<typeof controlsOf>> {
  /**
   * Only show replaces it. Both changes and settle depend on it being current.
   */
  private stored: VendorContent;

  /** Needs an injection context. */
  constructor(
    private readonly orgId: string,
    private readonly blank = blankVendor(orgId),
  ) {
    const shown = initialValue(blank, orgId);
    super(new FormGroup(controlsOf(shown)), shown);
    this.stored = blank;
    const { adminName } = this.group.controls.basic.controls;
    adminName.addValidators(({ value }) => (value.trim().isEmpty() ? { isNameEmpty: true } : null));
    // Adding a validator does not run it. Without this call, the blank form would count as valid
    // until the name is first edited.
    adminName.updateValueAndValidity();
  }

  show(vendor: VendorContent): void {
    this.stored = vendor;
    this.take(initialValue(vendor, this.orgId));
  }

  /** Takes over what a new exhibitor starts with in this event. */
  start(event: Parameters<typeof newValue>[1]): void {
    this.take(newValue(this.blank, event));
  }

  settle(version: Version): void {
    this.takeSaved(version, initialValue(this.stored, this.orgId));
  }

  changes(version: Version): VendorUpdate {
    return changesOf(this.stored, this.orgId, this.value, version);
  }

  creation(): VendorCreation {
    // No version is asked for, as a new exhibitor is created from its official profile.
    return creationOf(this.blank, this.value);
  }
}

function controlsOf(shown: VendorFormValue) {
  return {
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
  };
}

/**
 * Called once for each version, so that both have controls of their own and typing in one leaves
 * the other alone.
 */
function profileGroup({ name, description, contact }: VendorProfile) {
  return new FormGroup({ name: control(name), description: control(description), contact: contactForm(contact) });
}
