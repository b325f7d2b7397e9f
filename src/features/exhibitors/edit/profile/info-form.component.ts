import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { ContactFieldsComponent } from '../../shared/contact-form/contact-fields.component';
import { contactFields } from '../../shared/contact-form/profile-fields';
import { RemovalNoteComponent } from './removal-note.component';
import { sectionForm } from '../section-dialog';

/** How to reach an exhibitor. */
@Component({
  selector: 'kiv-form-edit-vendor-lib-info-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ContactFieldsComponent, FormSegmentComponent, ReactiveFormsModule, RemovalNoteComponent, SegmentedFormComponent],
  template: `
    <kiv-segmented-form
      hasUploads
      i18n-label="@@form_edit_vendor_lib.info.title"
      label="Contact information"
      [formGroup]="form.group"
      [save]="save"
    >
      <kiv-form-segment i18n-label="@@form_edit_vendor_lib.info.address" label="Address">
        <mv-vendor-contact-fields part="ADDRESS" [form]="form.group" [locales]="locales" />
      </kiv-form-segment>
      <kiv-form-segment i18n-label="@@form_edit_vendor_lib.info.contact" label="Contact">
        <mv-vendor-contact-fields part="CONTACT" [form]="form.group" [locales]="locales" />
      </kiv-form-segment>
      <kiv-form-segment i18n-label="@@form_edit_vendor_lib.info.socials" label="Social networks">
        <mv-vendor-contact-fields part="NETWORKS" [form]="form.group" [locales]="locales" />
      </kiv-form-segment>
      <mv-removal-note slot="actions" [form]="form" />
    </kiv-segmented-form>
  `,
})
export class InfoFormComponent extends sectionForm(contactFields) {}
