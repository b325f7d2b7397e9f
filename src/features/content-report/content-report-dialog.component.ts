import { ChangeDetectionStrategy, Component, inject, Injectable } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialog, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import type { ScreenDialog } from '@navigation/screens/screen';
import type { RouteParams } from '@navigation/states/route-state';
import type { ReportedContent } from '@repositories/content-report/content-report.api';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { ContentReportComponent } from './content-report.component';
import { reportedContent } from './reported-content';

@Component({
  selector: 'kiv-content-report-lib-dialog-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, ContentReportComponent, MatDialogContent, MatDialogTitle],
  template: `
    <h2 mat-dialog-title i18n="@@screens.report">Report</h2>
    <mat-dialog-content>
      <kiv-content-report-lib [content]="content" (reported)="dialog.close()" />
    </mat-dialog-content>
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
})
export class ContentReportDialogComponent {
  protected readonly dialog = inject(MatDialogRef);
  protected readonly content = inject<ReportedContent>(MAT_DIALOG_DATA);
}

@Injectable({ providedIn: 'root' })
export class ContentReportDialogOpenerService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);

  open(params: RouteParams): void {
    this.dialogs.open(ContentReportDialogComponent, {
      data: reportedContent(params),
      width: '80vw',
      maxWidth: '500px',
      maxHeight: 'min(80vh, 800px)',
    });
  }
}
