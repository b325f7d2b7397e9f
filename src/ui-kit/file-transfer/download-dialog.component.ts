import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogActions, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { linkAddress } from '@core/links/safe-address';

export interface DownloadDialogData {
  readonly filename: string;
  readonly url: string;
}

/** For a file that only a browser tab of its own can open. */
@Component({
  selector: 'kiv-file-transfer-lib-download-dialog',
  imports: [MatButton, MatDialogActions, MatDialogTitle],
  template: `
    <h2 mat-dialog-title i18n="@@file_transfer_lib.download_dialog.header">Download {{ data.filename }} in a new browser tab?</h2>
    <mat-dialog-actions>
      <button matButton type="button" i18n="@@common_lib.dialog_actions.cancel" (click)="dialog.close()">Cancel</button>
      <a
        matButton="filled"
        target="_blank"
        rel="noopener noreferrer"
        cdkFocusInitial
        i18n="@@common_lib.dialog_actions.ok"
        [href]="address"
        (click)="dialog.close()"
        >OK</a
      >
    </mat-dialog-actions>
  `,
  styles: `
    h2 {
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DownloadDialogComponent {
  protected readonly data = inject<DownloadDialogData>(MAT_DIALOG_DATA);
  protected readonly dialog = inject(MatDialogRef);
  protected readonly address = linkAddress(this.data.url);
}
