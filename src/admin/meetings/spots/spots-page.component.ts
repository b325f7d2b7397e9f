/*
 * Lists the meeting spots of the organisation in a table and opens `SpotDialogComponent` for a new
 * or a chosen one. The table asks `rows` for each of its states; `list` answers, and on the way
 * `hasRows` notes whether there is something to show, which decides about the download button. The
 * result of the dialog is not used here: the table goes by what `SpotService` reports.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import type { OrgSpotId } from '@core/ids/org-ids';
import { type SpotModel, SpotService } from '@repositories/spot/spot.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { tap } from 'rxjs';
import { shortFormDialog } from '../../card/dialog-form.component';
import { adminOrgId } from '../../frame/admin-org-id';
import type { TableRows } from '../../table/admin-table';
import { AdminTableComponent } from '../../table/admin-table.component';
import { DownloadButtonComponent } from '../../table/download-button.component';
import { inMemory } from '../../table/table-rows';
import { type SpotDialog, SpotDialogComponent } from './spot-dialog.component';
import { spotsTable } from './spots.table';

/** The places where participants meet. */
@Component({
  selector: 'kiv-org-admin-spot-lib-spot-grid-view',
  imports: [AdminTableComponent, DownloadButtonComponent, MatButton, MatIcon],
  template: `
    <mv-admin-table [table]="table" [rows]="rows" [isBusy]="isBusy()" (open)="edit($event)">
      @if (hasRows()) {
        <mv-download-button [download]="download">
          <ng-container i18n="@@org_admin.spots.download">Download Schedule</ng-container>
        </mv-download-button>
      }
      <button matButton="filled" type="button" (click)="add()">
        <mat-icon svgIcon="kiv-plus" />
        <ng-container i18n="@@org_admin.spots.add">Add New Spot</ng-container>
      </button>
    </mv-admin-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpotsPageComponent {
  private readonly spots = inject(SpotService);
  private readonly dialogs = inject(DialogService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly orgId = adminOrgId();

  protected readonly table = spotsTable;
  /**
   * Counts as idle until the service has reported for the first time.
   */
  protected readonly isBusy = toSignal(this.spots.isAnyInProgress(this.orgId), { initialValue: false });
  /**
   * Works on the whole list, so `spotsTable` is needed here as well as in the table itself: it
   * says how to take values and labels from a spot. The last argument is a function, so that the
   * list is requested again on demand only.
   */
  private readonly list = inMemory(this.spots.list(this.orgId, true), spotsTable, () => this.spots.retryList(this.orgId));
  /** The page of the table shows some. */
  protected readonly hasRows = signal(false);
  /**
   * Only a page that is ready changes `hasRows`. In other states the download button stays as it
   * was and does not come and go with each request. A ready page without rows hides it.
   */
  protected readonly rows: TableRows<SpotModel> = (state) =>
    this.list(state).pipe(tap((page) => page.status === 'READY' && this.hasRows.set(page.rows.length > 0)));

  /** When each spot is taken, and by whom. */
  protected readonly download = () => this.downloads.downloadOrgSpotCsv(this.orgId, undefined, SpreadsheetFormat.XLSX);

  protected add(): void {
    this.open();
  }

  protected edit(spot: SpotModel): void {
    // The full id, with the organisation, since the dialog loads, updates and deletes by it.
    this.open(spot.getId());
  }

  private open(orgSpotId?: OrgSpotId): void {
    // Without an `orgSpotId` the dialog creates a spot.
    const data: SpotDialog = { orgId: this.orgId, orgSpotId };
    // A stored spot may still be loading when the dialog opens, so the focus goes to the dialog
    // itself. For a new one the fields are there at once, and the first element that takes the
    // focus gets it.
    const autoFocus = orgSpotId ? 'dialog' : 'first-tabbable';
    // The options after the spread win over those of `shortFormDialog`.
    this.dialogs.open(SpotDialogComponent, { ...shortFormDialog, isModal: 'CLICKS', autoFocus, data });
  }
}
