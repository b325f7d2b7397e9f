/*
 * Draws a button that opens the import dialog for the given uploads and the current event. The
 * dialog starts the import; the button learns of it through `isInProgress` and stays disabled
 * meanwhile.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import type { CsvUpload } from '@ui-kit/file-transfer/csv-uploads';
import { switchMap } from 'rxjs';
import { adminOrgId } from '../frame/admin-org-id';
import { ImportDialogComponent, type ImportDialogData } from './import-dialog.component';

/** Imports a spreadsheet into a table: `<mv-import-button [uploads]="uploads" />`. Its content may say more than "Import". */
@Component({
  selector: 'mv-import-button',
  imports: [MatButton, MatIcon],
  template: `
    <button matButton="outlined" type="button" [disabled]="isLocked() || isImporting()" [attr.aria-busy]="isImporting()" (click)="open()">
      <mat-icon svgIcon="kiv-upload" />
      <ng-content><ng-container i18n="@@org_admin.lectures.import">Import</ng-container></ng-content>
    </button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImportButtonComponent {
  private readonly dialogs = inject(DialogService);

  readonly uploads = input.required<CsvUpload>();
  readonly isLocked = input(false);

  private readonly orgId = adminOrgId();
  /**
   * A required input cannot be read yet while the fields are set up; `toObservable` reads it
   * later, in an effect. Until a first value arrives this is undefined, which leaves the button
   * enabled. When other uploads are given, `switchMap` stops following the former ones.
   */
  protected readonly isImporting = toSignal(toObservable(this.uploads).pipe(switchMap((uploads) => uploads.isInProgress(this.orgId))));

  protected open(): void {
    const data: ImportDialogData = { uploads: this.uploads(), orgId: this.orgId };
    this.dialogs.open(ImportDialogComponent, { size: 'small', data });
  }
}
