/*
 * Shows the CREATE_VENDOR purchases of the organisation as a table that can be filtered and
 * downloaded as CSV. The purchases become rows with the buyer's e-mail address, and that one
 * shared stream feeds both the download button's disabled state and the table. The table is built
 * once the event is known, because its dates need the event's clock, and it is built anew when the
 * event changes. Opening a row hands the event, the purchase and the address to the dialog, which
 * takes over from there.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { LocaleService } from '@core/locale/locale.service';
import type { TranslatedText } from '@core/locale/translated-text.api';
import { ClockService } from '@core/time/clock.service';
import { PurchaseType } from '@repositories/purchase/purchase';
import { type PartnerBooking, PurchaseService } from '@repositories/purchase/purchase.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { map, shareReplay } from 'rxjs';
import { shortFormDialog } from '../../card/dialog-form.component';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { DownloadButtonComponent } from '../../table/download-button.component';
import { RowEdits } from '../../table/row-edits';
import { RowNameComponent } from '../../table/row-name.component';
import { inMemory } from '../../table/table-rows';
import { PartnerBookingDialogComponent } from './partner-booking-dialog.component';
import { partnerBookingRows, type PurchaseRow } from './purchase-rows';
import { partnerBookingsTable, vendorStates } from './purchases.table';

/** The companies that want to take part as exhibitors or sponsors. */
@Component({
  selector: 'kiv-booking-partner',
  imports: [AdminTableComponent, DownloadButtonComponent, RowNameComponent, TableCellDirective, TagComponent],
  template: `
    @if (table(); as table) {
      <mv-admin-table [table]="table.table" [rows]="table.rows" (open)="edit($event)">
        <mv-download-button [download]="download" [isDisabled]="isEmpty()">
          <ng-container i18n="@@org_admin.bookings.download_csv">Download CSV</ng-container>
        </mv-download-button>
        <ng-template mvCell="partnerName" [mvCellOf]="table.table" let-row>
          <mv-row-name [edits]="edits" [id]="row.purchase.reference" [name]="textOf(row.purchase.zygote.name)" />
        </ng-template>
        <ng-template mvCell="state" [mvCellOf]="table.table" let-row>
          @let state = states[row.purchase.zygote.state];
          <mv-tag [tone]="state.tone">{{ state.label }}</mv-tag>
        </ng-template>
      </mv-admin-table>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PartnerBookingsPageComponent {
  private readonly purchases = inject(PurchaseService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly dialogs = inject(DialogService);
  private readonly locale = inject(LocaleService).locale;
  private readonly orgId = adminOrgId();
  private readonly clocks = inject(ClockService);
  private readonly event = adminEvent();

  /**
   * Besides the stream of purchases, the result carries a retry function, which goes to the table
   * together with the rows.
   */
  private readonly list = this.purchases.list(this.orgId, PurchaseType.CREATE_VENDOR);
  /**
   * Both isEmpty and the table use these rows, and sharing them keeps the e-mail lookup from
   * running once for each. It has to be set up in a field initialiser, since partnerBookingRows
   * injects a service.
   */
  private readonly bookings = partnerBookingRows(this.list.purchases).pipe(shareReplay({ bufferSize: 1, refCount: true }));
  /**
   * Starts as true, so the download stays disabled until a first list with at least one purchase
   * has come in.
   */
  protected readonly isEmpty = toSignal(this.bookings.pipe(map(({ array }) => !array.length)), { initialValue: true });
  /**
   * Undefined without an event, in which case the template renders nothing. A computed runs when
   * it is first read, which is why it can refer to textOf although that field is assigned further
   * down.
   */
  protected readonly table = computed(() => {
    const event = this.event();
    if (!event) return undefined;
    const table = partnerBookingsTable(this.clocks.of(event), this.textOf);
    return { table, rows: inMemory(this.bookings, table, this.list.retry) };
  });
  protected readonly states = vendorStates;
  protected readonly edits = new RowEdits(this.purchases.inProgress);
  /**
   * An arrow function, because the table keeps it and calls it without this component as its
   * receiver. Until the event is there, the text is chosen with an empty list of event locales.
   */
  protected readonly textOf = (text: TranslatedText) => text.forReader(this.locale, this.event()?.locales ?? []);
  protected readonly download = () => this.downloads.downloadPurchaseCsv(this.orgId, 'CREATE_VENDOR', SpreadsheetFormat.CSV);

  protected edit({ purchase, email }: PurchaseRow<PartnerBooking>): void {
    const event = this.event();
    // The address is the one known at the moment of the click. If the buyer has not been loaded by
    // then, the dialog receives undefined and gets no later update through this data.
    if (event)
      this.dialogs.open(PartnerBookingDialogComponent, { ...shortFormDialog, isModal: 'CLICKS', data: { event, purchase, email } });
  }
}
