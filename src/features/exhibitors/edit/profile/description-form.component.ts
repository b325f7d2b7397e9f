/*
 * Edits the description of an exhibitor in a form with a single translated field, which
 * sectionForm fills, keeps in step with the exhibitor and saves.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TranslatedTextareaComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { profileFields } from '../../shared/contact-form/profile-fields';
import { sectionForm } from '../section-dialog';

/**
 * The key becomes the name of the control, so it has to match formControlName in the template. The
 * field itself is the shared one, so a change to profileFields.description also changes what is
 * read and sent here.
 */
const fields = { description: profileFields.description };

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
      [formGroup]="form.group"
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
export class DescriptionFormComponent extends sectionForm(fields) {}
