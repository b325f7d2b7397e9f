/*
 * Shows the tickets of one event in a table and offers their check-ins as a spreadsheet. The
 * columns need labels from the event, so the template draws nothing until `table` has a value. The
 * flags serve twice: `ticketsTable` makes columns of them, and the template makes a cell for each
 * under the same id.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { TicketService } from '@repositories/ticket/ticket.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { DownloadButtonComponent } from '../../table/download-button.component';
import { fromServer } from '../../table/table-rows';
import { ticketFlags, ticketsTable } from './tickets.table';

/** The tickets of an event: who has which, and whether it was used. */
@Component({
  selector: 'kiv-org-admin-ticketing-lib-grid-view',
  imports: [AdminTableComponent, DownloadButtonComponent, TableCellDirective, TagComponent],
  template: `
    @if (table(); as table) {
      <mv-admin-table [table]="table" [rows]="rows">
        <mv-download-button [download]="download">
          <ng-container i18n="@@org_admin.tickets.check_ins">Check-Ins</ng-container>
        </mv-download-button>
        @for (flag of flags; track flag.id) {
          <ng-template [mvCell]="flag.id" [mvCellOf]="table" let-ticket>
            @if (flag.isOn(ticket)) {
              <mv-tag tone="success">{{ flag.title }}</mv-tag>
            } @else {
              <ng-container i18n="@@common_lib.dialog_actions.no">No</ng-container>
            }
          </ng-template>
        }
      </mv-admin-table>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketsPageComponent {
  private readonly tickets = inject(TicketService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly orgId = adminOrgId();

  private readonly event = adminEvent();
  /**
   * Undefined as long as the event is. Reading the event signal inside `computed` rebuilds the
   * columns when the event changes, so new labels and filter choices reach the table.
   */
  protected readonly table = computed(() => {
    const event = this.event();
    return event && ticketsTable(event);
  });
  /**
   * Passes the state of the table on to `grid` with each request, so this class keeps no list of
   * tickets itself.
   */
  protected readonly rows = fromServer((state) => this.tickets.grid(this.orgId, state));
  /**
   * The template finds the column by `flag.id` and calls `isOn` again for the cell, so tag and
   * column value follow the same rule.
   */
  protected readonly flags = ticketFlags;
  /** All check-ins of the event, whatever the table shows. */
  protected readonly download = () => this.downloads.downloadTicketCheckInCsv(this.orgId, SpreadsheetFormat.XLSX);
}
