/*
 * A button that opens a file picker for CSV and Excel files, uploads the chosen file and emits the
 * resulting temporary file. While an upload runs, the button stays enabled but is marked as busy,
 * and clicks do nothing. Errors of the upload go to a popup.
 */
import { ChangeDetectionStrategy, Component, effect, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MimeType } from '@core/values/mime-type';
import type { TempFile } from '@repositories/media/files';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { FilePickerComponent } from '@ui-kit/file-upload/file-picker.component';
import { Uploads } from '@ui-kit/file-upload/uploads';

/** Uploads a spreadsheet, for the call that reads it: `<mv-spreadsheet-button (upload)="import($event.tempFileId)">Import</mv-spreadsheet-button>`. */
@Component({
  selector: 'mv-spreadsheet-button',
  imports: [FilePickerComponent, MatButton, MatIcon],
  template: `
    <button
      matButton="outlined"
      type="button"
      [disabled]="isDisabled()"
      [attr.aria-busy]="!!uploads.running().length"
      (click)="uploads.running().length || picker.open()"
    >
      <mat-icon svgIcon="kiv-upload" />
      <ng-content />
    </button>
    <kiv-file-upload-lib-file-picker #picker hidden [constraints]="constraints" (filePicked)="uploads.start($event, emit)" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpreadsheetButtonComponent {
  readonly isDisabled = input(false);
  readonly upload = output<TempFile>();

  protected readonly constraints = { mimeType: [MimeType.CSV, MimeType.XLSX, MimeType.XLS] };
  protected readonly uploads = new Uploads();
  /**
   * An arrow function, because the template passes it on as a value and it still has to find this
   * component's output.
   */
  protected readonly emit = (file: TempFile) => this.upload.emit(file);

  constructor() {
    const errors = inject(ErrorNotificationService);
    // Runs again whenever the list of errors changes, and shows just the first entry. An empty
    // list shows nothing.
    effect(() => {
      const [error] = this.uploads.errors();
      if (error) void errors.showErrorPopup(error);
    });
  }
}
