/*
 * Puts the report form into a dialog that has the button. The template variable `form` joins them:
 * the dialog takes its enabled state and progress from the form and calls its `submit`, and
 * `reported` closes the dialog.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { ContentReportComponent } from './content-report.component';
import { reportedContent } from './reported-content';

@Component({
  selector: 'kiv-content-report-lib-dialog-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ContentReportComponent, DialogComponent],
  template: `
    <mv-dialog
      heading="Report"
      i18n-heading="@@screens.report"
      submitLabel="Send"
      i18n-submitLabel="@@send"
      [canSubmit]="form.canSubmit()"
      [action]="form.view()"
      (submitted)="form.submit()"
    >
      <kiv-content-report-lib #form [content]="content" (reported)="dialog.close()" />
    </mv-dialog>
  `,
})
export class ContentReportDialogComponent {
  protected readonly dialog = inject(MatDialogRef);
  /**
   * Read once, on creation, so the opener must pass the data along.
   */
  protected readonly content = reportedContent(inject(MAT_DIALOG_DATA));
}
