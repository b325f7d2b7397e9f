/*
 * Explains what the sheet must look like, offers an export to start from, and hands the picked
 * file to the uploads it was opened with. It closes before the import starts, so it shows neither
 * progress nor outcome.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { type CsvUpload, spreadsheets } from '@ui-kit/file-transfer/csv-uploads';
import { FilePickerComponent } from '@ui-kit/file-upload/file-picker.component';
import { DownloadButtonComponent } from './download-button.component';

/**
 * Whoever opens the dialog must pass this as `data`. The injection only asserts the type, so
 * nothing checks it at run time.
 */
export interface ImportDialogData {
  readonly uploads: CsvUpload;
  readonly orgId: string;
}

/** Says what a spreadsheet has to look like, before the user chooses one. */
@Component({
  selector: 'mv-import-dialog',
  imports: [DialogComponent, DownloadButtonComponent, FilePickerComponent, MatButton],
  template: `
    <mv-dialog i18n-heading="@@org_admin.import.title" heading="Import a sheet">
      <p i18n="@@org_admin.import.columns">
        Choose an Excel workbook (XLSX) or a CSV file. “Export” gives you one with the right columns, even while the table is empty.
      </p>
      <p i18n="@@org_admin.import.again">Fill it in or change it, and import it as often as you need.</p>
      <p i18n="@@org_admin.import.anew">To change something later, begin with a new export. An older sheet brings the old values back.</p>
      @if (warning) {
        <p>{{ warning }}</p>
      }
      <mv-download-button dialogAction [download]="exportSheet">
        <ng-container i18n="@@org_admin.lectures.export">Export</ng-container>
      </mv-download-button>
      <button dialogAction matButton="filled" type="button" i18n="@@org_admin.import.choose" (click)="picker.open()">Choose file</button>
      <kiv-file-upload-lib-file-picker #picker hidden [constraints]="spreadsheets" (filePicked)="import($event[0]!)" />
    </mv-dialog>
  `,
  styles: `
    p {
      margin: 0 0 var(--mv-3);
    }

    mv-download-button {
      margin-inline-end: var(--mv-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImportDialogComponent {
  private readonly data = inject<ImportDialogData>(MAT_DIALOG_DATA);
  private readonly dialog = inject(MatDialogRef);

  protected readonly spreadsheets = spreadsheets;
  /**
   * Read once, when the dialog is created. If there is none, its paragraph is left out.
   */
  protected readonly warning = this.data.uploads.warning;
  /**
   * An arrow function, because the download button is given the function itself and `this` must
   * stay bound to the dialog.
   */
  protected readonly exportSheet = () => this.data.uploads.downloadTemplate(this.data.orgId);

  /**
   * Gets the first of the picked files. The import is not awaited and needs only the uploads and
   * the event id from the data, so it goes on after the dialog is gone.
   */
  protected import(file: File): void {
    this.dialog.close();
    void this.data.uploads.addCsv(this.data.orgId, file);
  }
}
