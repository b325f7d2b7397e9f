import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TranslatedTextareaComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { profileChanges } from '../../shared/contact-form/profile-changes';
import { SectionForm } from '../section-dialog';

/** What an exhibitor says of itself. */
@Component({
  selector: 'kiv-form-edit-vendor-lib-description-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ReactiveFormsModule, SegmentedFormComponent, TranslatedTextareaComponent],
  template: `
    <kiv-segmented-form
      hasUploads
      i18n-label="@@form_edit_vendor_lib.description.title"
      label="Description"
      [formGroup]="form"
      [save]="save"
    >
      <div class="fields">
        <kiv-i18n-lib-translated-textarea
          required
          toolbar
          i18n-label="@@form_edit_vendor_lib.description.text"
          label="Text"
          formControlName="description"
          [minRows]="6"
          [locales]="locales"
        />
      </div>
    </kiv-segmented-form>
  `,
  styleUrl: './profile-form.scss',
})
export class DescriptionFormComponent extends SectionForm {
  protected readonly form = new FormGroup({
    description: new FormControl(this.data.vendorSource.descriptionSource, { nonNullable: true }),
  });

  protected changes(): VendorUpdate {
    return profileChanges(this.data.vendorSource, this.form.getRawValue());
  }
}
