/*
 * Shows the finished report of an import in a dialog: a summary, then one paragraph for each hint,
 * with warnings set apart by colour. The texts are built beforehand and arrive as dialog data; the
 * button closes the dialog without a result.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { DialogComponent } from '../dialogs/dialog.component';
import type { ImportReport } from './import-report';

/** What an import has done, where the user has to do something yet. */
@Component({
  selector: 'mv-import-report',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, MatButton],
  template: `
    <mv-dialog i18n-heading="@@file_transfer_lib.imported.title" heading="File imported">
      <p>{{ report.text }}</p>
      @for (hint of report.hints; track hint.text) {
        <p [class.warning]="hint.isWarning">{{ hint.text }}</p>
      }
      <button dialogAction matButton="filled" type="button" i18n="@@common_lib.dialog_actions.ok" (click)="dialog.close()">OK</button>
    </mv-dialog>
  `,
  styles: `
    p {
      margin: 0 0 var(--mv-3);
    }

    .warning {
      padding: 12px 16px;
      border-radius: var(--mv-r-m);
      background: var(--mv-warning-tint);
      color: var(--mv-warning);
    }
  `,
})
export class ImportReportComponent {
  /**
   * Whoever opens the dialog must pass an `ImportReport` as `data`, as the type is not checked at
   * run time. The template tracks hints by their text, so the texts should differ.
   */
  protected readonly report = inject<ImportReport>(MAT_DIALOG_DATA);
  protected readonly dialog = inject(MatDialogRef);
}
