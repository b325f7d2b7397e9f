/*
 * Opens the preview dialog directly through MatDialog with a size of its own, and returns the
 * reference, so that a caller can close the dialog or wait for its end.
 */
import { inject, Injectable } from '@angular/core';
import { MatDialog, type MatDialogRef } from '@angular/material/dialog';
import { CustomEmailPreviewComponent, type CustomEmailPreviewSettings } from './custom-email-preview.component';

/** Shows how an e-mail will look, with texts that need not be saved. */
@Injectable({ providedIn: 'root' })
export class CustomEmailPreviewService {
  private readonly dialogs = inject(MatDialog);

  openPreview(settings: CustomEmailPreviewSettings): MatDialogRef<unknown> {
    // In small windows the limits win over the width: at 600px the dialog is 568px wide, not
    // 800px.
    return this.dialogs.open(CustomEmailPreviewComponent, {
      data: settings,
      width: '800px',
      maxWidth: 'calc(100vw - 32px)',
      maxHeight: 'calc(100vh - 32px)',
      panelClass: 'mv-console',
    });
  }
}
