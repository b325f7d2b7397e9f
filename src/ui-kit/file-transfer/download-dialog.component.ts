/*
 * Asks whether to open the address of a file in a new browser tab, and uses a real link for it, so
 * that the tab is opened by the user's own click and not by a script.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { linkAddress } from '@core/links/safe-address';
import { DialogComponent } from '../dialogs/dialog.component';

export interface DownloadDialogData {
  /**
   * Appears in the heading only; it does not set the name under which the browser saves the file.
   */
  readonly filename: string;
  readonly url: string;
  /** Why the app could not download it, in words. */
  readonly reason?: string;
}

/** For a file that the app could not download, but a browser tab of its own may. */
@Component({
  selector: 'kiv-file-transfer-lib-download-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, MatButton],
  template: `
    <mv-dialog i18n-heading="@@file_transfer_lib.download_dialog.header" heading="Download {{ data.filename }} in a new browser tab?">
      @if (data.reason) {
        <p>{{ data.reason }}</p>
      }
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
  /**
   * Both choices close the dialog without a result, so whoever opened it cannot tell them apart.
   */
  protected readonly dialog = inject(MatDialogRef);
  /**
   * Has to stay below data, since fields are initialised in order. The link uses this value, not
   * the raw address.
   */
  protected readonly address = linkAddress(this.data.url);
}
