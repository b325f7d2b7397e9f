/*
 * Shows the VENDOR_SESSION purchases of the organisation, with the session and the company that
 * each one refers to. One shared stream of rows feeds the table and the state of the download
 * button, and the table waits for the event, whose clock it needs. From a row, organisers open the
 * form of the session or send the company an e-mail about that form. A purchase may have no
 * session yet, so everything that concerns the session first checks for its id, while the e-mail
 * needs just the company.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { OrgEventId } from '@core/ids/org-ids';
import { ClockService } from '@core/time/clock.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { PurchaseType } from '@repositories/purchase/purchase';
import { PurchaseService } from '@repositories/purchase/purchase.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { map, shareReplay } from 'rxjs';
import { LectureFormEmailDialogService } from '../../exhibitors/dialog/lecture-form-email-dialog.service';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { LectureFormDialogService } from '../../lectures/form/lecture-form-dialog.service';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { DownloadButtonComponent } from '../../table/download-button.component';
import { RowEdits } from '../../table/row-edits';
import { RowNameComponent } from '../../table/row-name.component';
import { inMemory } from '../../table/table-rows';
import { companyOf, type SessionBookingRow, sessionBookingRows } from './purchase-rows';
import { sessionBookingsTable } from './purchases.table';

/** The sessions that exhibitors have booked. */
@Component({
  selector: 'kiv-booking-session',
  imports: [AdminTableComponent, DownloadButtonComponent, MatIcon, MatIconButton, RowNameComponent, TableCellDirective],
  template: `
    @if (table(); as table) {
      <mv-admin-table [table]="table.table" [rows]="table.rows" (open)="edit($event)">
        <mv-download-button [download]="download" [isDisabled]="isEmpty()">
          <ng-container i18n="@@org_admin.bookings.download_csv">Download CSV</ng-container>
        </mv-download-button>
        <ng-template mvCell="session" [mvCellOf]="table.table" let-row>
          @if (sessionOf(row); as id) {
            <mv-row-name [edits]="edits" [id]="id" [name]="row.session ?? ''" />
          } @else {
            –
          }
        </ng-template>
        <ng-template mvCell="commands" [mvCellOf]="table.table" let-row>
          <button matIconButton type="button" [attr.aria-label]="sendLabel(row)" [title]="sendLabel(row)" (click)="sendForm(row)">
            <mat-icon svgIcon="kiv-email" />
          </button>
        </ng-template>
      </mv-admin-table>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionBookingsPageComponent {
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly sessionForms = inject(LectureFormDialogService);
  private readonly formEmails = inject(LectureFormEmailDialogService);
  private readonly orgId = adminOrgId();
  private readonly clocks = inject(ClockService);
  private readonly event = adminEvent();

  /**
   * The retry function of this list is handed to the table further down, next to the rows.
   */
  private readonly list = inject(PurchaseService).list(this.orgId, PurchaseType.VENDOR_SESSION);
  /**
   * Calls inject inside, so it must stay in a field initialiser or the constructor. The replay
   * lets the table, which subscribes later than isEmpty, start with the latest rows at once.
   */
  private readonly bookings = sessionBookingRows(this.list.purchases).pipe(shareReplay({ bufferSize: 1, refCount: true }));
  /**
   * True until the first rows arrive, which keeps the download disabled while nothing is known
   * about the list.
   */
  protected readonly isEmpty = toSignal(this.bookings.pipe(map(({ array }) => !array.length)), { initialValue: true });
  /**
   * Reads the event signal, so another event gives a new table with its own clock. The rows stream
   * is created once and reused, so the lookups need not start again.
   */
  protected readonly table = computed(() => {
    const event = this.event();
    if (!event) return undefined;
    const table = sessionBookingsTable(this.clocks.of(event));
    return { table, rows: inMemory(this.bookings, table, this.list.retry) };
  });
  /**
   * Comes from the lecture service and not from the purchases, because the name cell identifies
   * its row by the session's id. What is edited from this table is the session.
   */
  protected readonly edits = new RowEdits(inject(EventLectureService).inProgress(this.orgId));
  /**
   * An arrow function, since the button receives it as a value and calls it detached from this
   * component.
   */
  protected readonly download = () => this.downloads.downloadPurchaseCsv(this.orgId, 'VENDOR_SESSION', SpreadsheetFormat.CSV);

  /** Absent until the exhibitor has said what the session is about. */
  protected sessionOf({ purchase: { orgId, eventId } }: SessionBookingRow): OrgEventId | undefined {
    // The template uses the result twice: as the condition for showing a name at all, with a dash
    // otherwise, and as the id that the name cell matches against the edits.
    return eventId ? OrgEventId.make(orgId, eventId) : undefined;
  }

  /**
   * The default applies while the company's name is undefined, so the label then ends after “to”
   * instead of reading “undefined”.
   */
  protected sendLabel({ company = '' }: SessionBookingRow): string {
    // The part between the colons after the expression names the placeholder for translators.
    // Renaming it breaks the match with existing translations.
    return $localize`:@@org_admin.bookings.send_form:Send form email to ${company}:company:`;
  }

  protected edit({ purchase: { orgId, eventId } }: SessionBookingRow): void {
    // Opening a row without a session does nothing, as there is no form to show yet.
    if (eventId) this.sessionForms.open(orgId, eventId);
  }

  protected sendForm({ purchase }: SessionBookingRow): void {
    // Goes by the company's id, which the purchase itself holds. It therefore works before the
    // company's name has loaded and for rows that have no session.
    this.formEmails.send(companyOf(purchase));
  }
}
