import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { type Fields, RecordForm } from '@core/forms/record-form';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import { inWords, type Outcome, type Run } from '@core/view-model/user-action';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import { VendorService, type VendorSource } from '@repositories/vendor/vendor.service';
import { map, type Observable, of } from 'rxjs';

/** What a section's form is opened with. */
export interface SectionData {
  /** As it was when the form was opened. */
  readonly vendorSource: VendorSource;
  readonly organization: OrganizationModel;
}

/**
 * The base class for the form of one section of an exhibitor's page, as in `class InfoFormComponent extends sectionForm(contactFields) {}`.
 * `sections.ts` lists it. Its template is a `kiv-segmented-form`, which has the title, the buttons and the question before changes are lost:
 *
 * ```html
 * <kiv-segmented-form hasUploads label="Contact" [formGroup]="form.group" [save]="save">
 *   <kiv-form-segment label="Address">…</kiv-form-segment>
 * </kiv-segmented-form>
 * ```
 */
export function sectionForm<F extends Fields<VendorSource, VendorUpdate>>(fields: F) {
  abstract class SectionForm {
    private readonly vendors = inject(VendorService);
    protected readonly data = inject<SectionData>(MAT_DIALOG_DATA);
    /** Those of the event, the main one first. */
    protected readonly locales = this.data.organization.locales;
    protected readonly form = new RecordForm<VendorSource, VendorUpdate, F>(fields, this.data.vendorSource);

    constructor() {
      this.vendors
        .vendorSource(this.data.vendorSource.orgVendorId, true)
        .pipe(takeUntilDestroyed())
        .subscribe((vendor) => vendor?.isNormal() && this.form.follow(vendor));
    }

    /** The form stays open until the backend has said yes. */
    protected readonly save: Run = () =>
      this.form.save((changes): Observable<Outcome> => {
        if (!Object.keys(changes).length) return of(undefined);
        return this.vendors.update(this.data.vendorSource.orgVendorId, changes).pipe(map((state) => inWords(state, updateRefusal)));
      });
  }
  return SectionForm;
}

function updateRefusal(refusal: Refusal): string {
  return refusal.reason?.endsWith('.FORBIDDEN')
    ? $localize`:@@form_edit_vendor_lib.refused.forbidden:You do not have permission to change this. Please ask the event's organisers.`
    : refusalWords(refusal);
}
