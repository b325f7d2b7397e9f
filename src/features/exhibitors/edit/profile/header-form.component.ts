/*
 * Edits the name, the general e-mail address and two pictures of an exhibitor in one dialog. The
 * field definitions come from the shared contact form, and sectionForm makes the form and the
 * saving out of them. The template draws both pictures in one loop, and the removal note reads the
 * same form to tell which emptied values will stay.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MimeType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import { FileFormControlComponent } from '@ui-kit/file-upload/form-control.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { invalidEmail, pictureTexts } from '../../shared/contact-form/contact-texts';
import { contactFields, profileFields } from '../../shared/contact-form/profile-fields';
import { RemovalNoteComponent } from './removal-note.component';
import { sectionForm } from '../section-dialog';

const { name, photo, backgroundImage } = profileFields;
/**
 * These keys are the control names that the template binds to, those of the pictures by way of
 * picture.name. The address is the only one taken from contactFields, which is also the list that
 * the removal note goes through.
 */
const fields = { name, email: contactFields.email, photo, backgroundImage };

/** The name, the e-mail address, the logo and the cover of an exhibitor. */
@Component({
  selector: 'kiv-form-edit-vendor-lib-header-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FileFormControlComponent,
    FormFieldModule,
    ReactiveFormsModule,
    RemovalNoteComponent,
    SegmentedFormComponent,
    TranslatedTextInputComponent,
  ],
  template: `
    <kiv-segmented-form
      hasUploads
      i18n-label="@@form_edit_vendor_lib.header.title"
      label="Name and pictures"
      [formGroup]="form.group"
      [save]="save"
    >
      <div class="fields">
        <kiv-i18n-lib-translated-text-input
          required
          i18n-label="@@form_edit_vendor_lib.header.name"
          label="Name"
          formControlName="name"
          [locales]="locales"
        />
        <mat-form-field>
          <mat-label i18n="@@edit_vendor_lib.info_form.contact_form.general_contact_email">General contact email</mat-label>
          <input matInput type="email" autocomplete="off" formControlName="email" />
          <mat-error>{{ invalidEmail }}</mat-error>
        </mat-form-field>
        @for (picture of pictures; track picture.name) {
          <div class="picture" [class.logo]="picture.name === 'photo'">
            <h3>{{ picture.label }}</h3>
            <kiv-file-upload-lib-form-control [label]="picture.label" [options]="options" [formControlName]="picture.name" />
            <small>{{ picture.hint }}</small>
          </div>
        }
      </div>
      <mv-removal-note slot="actions" [form]="form" />
    </kiv-segmented-form>
  `,
  styleUrl: './profile-form.scss',
})
export class HeaderFormComponent extends sectionForm(fields) {
  /**
   * The names serve as keys of pictureTexts and as control names, so they must be among the fields
   * above. The const assertion keeps them as exact names instead of plain strings.
   */
  protected readonly pictures = (['photo', 'backgroundImage'] as const).map((name) => ({ name, ...pictureTexts[name] }));
  /**
   * One object for both pictures, so a type of file added here is accepted for the logo and the
   * cover alike.
   */
  protected readonly options = {
    tempFileType: TempFileType.GENERIC,
    constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] },
  };
  /**
   * A template reaches only members of its class, so the imported text needs a field.
   */
  protected readonly invalidEmail = invalidEmail;
}
