/*
 * Connects the email dialog to its view model: the data given on opening becomes the params, and
 * the resulting view is read by the template as a signal. The view model is provided here, so it
 * lives and ends with the dialog.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { FilePreviewComponent } from '@ui-kit/media/file-preview.component';
import { EmailDialogViewModel } from './email-dialog.view-model';

/** An email of a chat as it was sent. */
@Component({
  selector: 'mv-email-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, FilePreviewComponent, LoadErrorComponent],
  providers: [EmailDialogViewModel],
  templateUrl: './email-dialog.component.html',
  styleUrl: './email-dialog.component.scss',
})
export class EmailDialogComponent {
  protected readonly viewModel = inject(EmailDialogViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    // The data is the `SentEmail` that `EmailViewerService` passes on opening. It is set once, as
    // it stays the same while the dialog is open.
    this.viewModel.params.set(inject(MAT_DIALOG_DATA));
  }
}
