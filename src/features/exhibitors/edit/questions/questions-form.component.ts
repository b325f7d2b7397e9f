/*
 * Lets an exhibitor answer the organisers' questions, with the answers and the files as two
 * controls of one form. The questions come from the exhibitor and the event as they were when the
 * dialog was opened, while sectionForm handles the values and the saving.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { VendorAnswerFileId } from '@core/ids/org-ids';
import type { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import { CustomDataCollectionComponent } from '@ui-kit/custom-fields/custom-data-collection.component';
import { CustomFilesComponent } from '@ui-kit/custom-fields/custom-files.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { answerFields, questionsTo } from '../../shared/questions/questions';
import { sectionForm } from '../section-dialog';

/** What the organisers want to know of an exhibitor. */
@Component({
  selector: 'mv-questions-form',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CustomDataCollectionComponent, CustomFilesComponent, ReactiveFormsModule, SegmentedFormComponent],
  template: `
    <kiv-segmented-form
      hasUploads
      i18n-label="@@vendor_display_lib.questions.title"
      label="Questions from the organisers"
      [formGroup]="form.group"
      [save]="save"
    >
      <div class="fields">
        <kiv-custom-field-lib-custom-data-collection formControlName="answers" [fieldInit]="answers" />
        <mv-custom-files formControlName="files" [questions]="questions.files" [fileId]="fileId" />
      </div>
    </kiv-segmented-form>
  `,
  styleUrl: '../profile/profile-form.scss',
})
export class QuestionsFormComponent extends sectionForm(answerFields) {
  /**
   * Stays the same while the form is open, even if the exhibitor's stored values change in the
   * meantime.
   */
  protected readonly questions = questionsTo(this.data.vendorSource, this.data.organization);
  /**
   * An arrow function, since the template passes it on without calling it and this must still be
   * the form. Fields and data go together, so the defaults fit the very questions that are shown.
   */
  protected readonly answers = (data: CustomDataCollection) => {
    const { fields } = this.questions;
    return { fields, data: data.withDefaults(fields) };
  };
  /**
   * Joins the event, the exhibitor and the question into one id, so files for different questions
   * are kept apart.
   */
  protected readonly fileId = (customId: string) => {
    const { orgId, vendorId } = this.data.vendorSource.orgVendorId;
    return VendorAnswerFileId.make(orgId, vendorId, customId);
  };
}
