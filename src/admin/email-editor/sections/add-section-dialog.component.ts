/*
 * Shows the section layouts as two columns of miniatures, each a button that closes the dialog
 * with its kind. Whoever opened the dialog gets that kind as its result.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { EmailSectionTemplateKind } from '@repositories/email-template/email-section';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { SectionMiniatureComponent } from './section-miniature.component';

const { DEFAULT, LEFT_IMAGE_TWO, RIGHT_IMAGE_TWO, TITLE_IMAGE } = EmailSectionTemplateKind;
const { TWO_COLUMN, LEFT_IMAGE_SINGLE, RIGHT_IMAGE_SINGLE, TWO_ASYMMETRIC } = EmailSectionTemplateKind;

/** Offers all layouts of sections. */
@Component({
  selector: 'kiv-email-editor-lib-add-new-section-dialog',
  imports: [DialogComponent, SectionMiniatureComponent],
  template: `
    <mv-dialog heading="Choose a layout" i18n-heading="@@org_admin.email_editor_lib.add_section.title">
      <div class="columns">
        @for (kinds of columns; track $index) {
          <div>
            @for (kind of kinds; track kind) {
              <button type="button" (click)="dialog.close(kind)"><mv-section-miniature [kind]="kind" /></button>
            }
          </div>
        }
      </div>
    </mv-dialog>
  `,
  styleUrl: './add-section-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddNewSectionDialogComponent {
  /**
   * The injection token carries no type arguments, so they are given here; the second one lets
   * `close` take nothing but a kind as the result.
   */
  protected readonly dialog = inject<MatDialogRef<unknown, EmailSectionTemplateKind>>(MatDialogRef);
  /**
   * Each inner array is a column, from top to bottom. The template tracks the buttons by kind, so
   * a kind should stand only once in a column. One that is left out can't be chosen here.
   */
  protected readonly columns = [
    [DEFAULT, LEFT_IMAGE_TWO, RIGHT_IMAGE_TWO, TITLE_IMAGE],
    [TWO_COLUMN, LEFT_IMAGE_SINGLE, RIGHT_IMAGE_SINGLE, TWO_ASYMMETRIC],
  ];
}
