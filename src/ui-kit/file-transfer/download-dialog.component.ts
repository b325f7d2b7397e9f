import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { linkAddress } from '@core/links/safe-address';
import { DialogComponent } from '../dialogs/dialog.component';

export interface DownloadDialogData {
  readonly filename: string;
  readonly url: string;
}

/** For a file that only a browser tab of its own can open. */
@Component({
  selector: 'kiv-file-transfer-lib-download-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, MatButton],
  template: `
    <mv-dialog i18n-heading="@@file_transfer_lib.download_dialog.header" heading="Download {{ data.filename }} in a new browser tab?">
      <button dialogAction matButton type="button" i18n="@@common_lib.dialog_actions.cancel" (click)="dialog.close()">Cancel</button>
      <a
        dialogAction
        matButton="filled"
        target="_blank"
        rel="noopener noreferrer"
        cdkFocusInitial
        i18n="@@common_lib.dialog_actions.ok"
        [href]="address"
        (click)="dialog.close()"
        >OK</a
      >
    </mv-dialog>
  `,
})
export class DownloadDialogComponent {
  protected readonly data = inject<DownloadDialogData>(MAT_DIALOG_DATA);
  protected readonly dialog = inject(MatDialogRef);
  protected readonly address = linkAddress(this.data.url);
}
