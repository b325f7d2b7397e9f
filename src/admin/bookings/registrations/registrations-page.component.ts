/*
 * Shows the registrations of the organisation in a table and opens a dialog to review one of them.
 * Creating the page asks the booking service to reload its list, and the table then reads the rows
 * from that service without reshaping them. The table depends on the event for its columns and its
 * clock, so nothing is rendered before the event is known. The dialog gets the id of the
 * registration and reads the record itself.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { ClockService } from '@core/time/clock.service';
import { type BookingProjection, BookingService } from '@repositories/booking/booking.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { shortFormDialog } from '../../card/dialog-form.component';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { DownloadButtonComponent } from '../../table/download-button.component';
import { RowEdits } from '../../table/row-edits';
import { RowNameComponent } from '../../table/row-name.component';
import { inMemory } from '../../table/table-rows';
import { RegistrationDialogComponent } from './registration-dialog.component';
import { registrationStates, registrationsTable } from './registrations.table';

/** The registrations that came in by the booking form. */
@Component({
  selector: 'kiv-booking-editor',
  imports: [AdminTableComponent, DownloadButtonComponent, RowNameComponent, TableCellDirective, TagComponent],
  template: `
    @if (table(); as table) {
      <mv-admin-table [table]="table.table" [rows]="table.rows" (open)="edit($event)">
        <mv-download-button [download]="download">
          <ng-container i18n="@@org_admin.bookings.download_csv">Download CSV</ng-container>
        </mv-download-button>
        <ng-template mvCell="name" [mvCellOf]="table.table" let-row>
          <mv-row-name [edits]="edits" [id]="row.orgBookingId" [name]="row.fullName || row.email" />
        </ng-template>
        <ng-template mvCell="inviteState" [mvCellOf]="table.table" let-row>
          @let state = states[row.inviteState];
          <mv-tag [tone]="state.tone">{{ state.label }}</mv-tag>
        </ng-template>
      </mv-admin-table>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegistrationsPageComponent {
  private readonly bookings = inject(BookingService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly dialogs = inject(DialogService);
  private readonly orgId = adminOrgId();
  private readonly clocks = inject(ClockService);
  private readonly event = adminEvent();

  /**
   * Becomes undefined without an event and is rebuilt when the event changes. The columns need the
   * event itself as well as its clock.
   */
  protected readonly table = computed(() => {
    const event = this.event();
    if (!event) return undefined;
    const table = registrationsTable(event, this.clocks.of(event));
    // The retry is wrapped in a function because the service wants to know the organisation, which
    // the table does not pass on.
    return { table, rows: inMemory(this.bookings.list(this.orgId, true), table, () => this.bookings.retryList(this.orgId)) };
  });
  /**
   * The template looks up label and tone by the row's invite state. The dialog uses the same
   * record, so table and dialog show matching tones.
   */
  protected readonly states = registrationStates;
  /**
   * Covers the running changes of this organisation's bookings. The name cell finds its own by the
   * booking id, so the two must use the same kind of id.
   */
  protected readonly edits = new RowEdits(this.bookings.inProgress(this.orgId));
  /**
   * Asks the server side for the file by organisation, so what is filtered or sorted in the table
   * plays no part in this call.
   */
  protected readonly download = () => this.downloads.downloadOrgBookingCsv(this.orgId, SpreadsheetFormat.CSV);

  constructor() {
    // Runs once for each time the page is created, and not again when the event signal changes.
    this.bookings.reloadList(this.orgId);
  }

  protected edit({ orgBookingId }: BookingProjection): void {
    const event = this.event();
    // Without an event there is nothing to open, since the dialog derives its fields and its clock
    // from it. Only the id is passed along with it, so the dialog shows the stored booking and not
    // a copy of the row, which may be out of date.
    if (event) this.dialogs.open(RegistrationDialogComponent, { ...shortFormDialog, isModal: true, data: { event, orgBookingId } });
  }
}
