import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { EmailSectionTemplateKind } from '@repositories/email-template/email-section';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { SectionMiniatureComponent } from './section-miniature.component';

const { DEFAULT, LEFT_IMAGE_TWO, RIGHT_IMAGE_TWO, TITLE_IMAGE } = EmailSectionTemplateKind;
const { TWO_COLUMN, LEFT_IMAGE_SINGLE, RIGHT_IMAGE_SINGLE, TWO_ASYMMETRIC } = EmailSectionTemplateKind;

/** Offers all layouts of sections. */
@Component({
  selector: 'kiv-email-editor-lib-add-new-section-dialog',
  imports: [CloseDialogButtonComponent, MatDialogContent, MatDialogTitle, SectionMiniatureComponent],
  template: `
    <h2 mat-dialog-title i18n="@@org_admin.email_editor_lib.add_section.title">Choose a layout</h2>
    <mat-dialog-content>
      @for (kinds of columns; track $index) {
        <div>
          @for (kind of kinds; track kind) {
            <button type="button" (click)="dialog.close(kind)"><mv-section-miniature [kind]="kind" /></button>
          }
        </div>
      }
    </mat-dialog-content>
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
  styleUrl: './add-section-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddNewSectionDialogComponent {
  protected readonly dialog = inject<MatDialogRef<unknown, EmailSectionTemplateKind>>(MatDialogRef);
  protected readonly columns = [
    [DEFAULT, LEFT_IMAGE_TWO, RIGHT_IMAGE_TWO, TITLE_IMAGE],
    [TWO_COLUMN, LEFT_IMAGE_SINGLE, RIGHT_IMAGE_SINGLE, TWO_ASYMMETRIC],
  ];
}
