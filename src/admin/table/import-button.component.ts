import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MimeType } from '@core/values/mime-type';
import type { CsvUpload } from '@ui-kit/file-transfer/csv-uploads';
import { FilePickerComponent } from '@ui-kit/file-upload/file-picker.component';
import { switchMap } from 'rxjs';
import { adminOrgId } from '../frame/admin-org-id';

/** Imports a spreadsheet into a table: `<mv-import-button [uploads]="lectureCsvUploads" />`. Its content may say more than "Import". */
@Component({
  selector: 'mv-import-button',
  imports: [FilePickerComponent, MatButton, MatIcon],
  template: `
    <button
      matButton="outlined"
      type="button"
      [disabled]="isLocked() || isImporting()"
      [attr.aria-busy]="isImporting()"
      (click)="picker.open()"
    >
      <mat-icon svgIcon="kiv-upload" />
      <ng-content><ng-container i18n="@@org_admin.lectures.import">Import</ng-container></ng-content>
    </button>
    <kiv-file-upload-lib-file-picker #picker hidden [constraints]="spreadsheets" (filePicked)="uploads().addCsv(orgId, $event[0]!)" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImportButtonComponent {
  readonly uploads = input.required<CsvUpload>();
  readonly isLocked = input(false);

  protected readonly orgId = adminOrgId();
  protected readonly spreadsheets = { mimeType: [MimeType.CSV, MimeType.XLSX, MimeType.XLS] };
  protected readonly isImporting = toSignal(toObservable(this.uploads).pipe(switchMap((uploads) => uploads.isInProgress(this.orgId))));
}
