/*
 * Wires the table of a console's exhibitors to its services. The event and the credit
 * configuration arrive as signals, and `table` stays undefined until both are there. Rows come
 * from the grid service page by page state; `changed`, finished publications and finished imports
 * are merged into the stream handed over beside that loader. The user's selection lives in
 * `selection`, which `publish` turns into ids with the backend's help, passes to the publication
 * service, and then clears in the table. Fields depend on earlier ones, so their order matters:
 * `orgId` comes before whatever reads it, and `changed` and `imported` before `rows`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { SpreadsheetFormat } from '@core/files/org-export.api';
import { OrgVendorId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { OutageError } from '@core/requests/outage';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { CreditConfigService } from '@repositories/credit/credit-config.service';
import { type GridSelection, isAnySelected, noSelection } from '@repositories/grid/grid-selection.api';
import { VendorGridService } from '@repositories/vendor/vendor-grid.service';
import { VendorService, type VendorSource } from '@repositories/vendor/vendor.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { VendorCsvUploadService } from '@ui-kit/file-transfer/csv-uploads';
import { OrgArchiveFileDownloadService } from '@ui-kit/file-transfer/org-archive-file-download.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { concatMap, firstValueFrom, merge, Subject } from 'rxjs';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { DownloadButtonComponent } from '../../table/download-button.component';
import { ExportButtonComponent } from '../../table/export-button.component';
import { ImportButtonComponent } from '../../table/import-button.component';
import { RowEdits } from '../../table/row-edits';
import { RowNameComponent } from '../../table/row-name.component';
import { deletedAmong } from '../../table/row-records';
import { searchLocale } from '../../table/table-columns';
import { fromServer } from '../../table/table-rows';
import { VendorFormDialogService } from '../dialog/vendor-form-dialog.service';
import { vendorStatus, vendorStatuses } from '../vendor-status';
import { exhibitorsTable } from './exhibitors.table';
import { formAge } from './form-age';
import { PublicationService } from './publication.service';

/** The exhibitors and sponsors of the event. */
@Component({
  selector: 'kiv-org-admin-sponsor-lib-vendor-grid-view',
  imports: [
    AdminTableComponent,
    DownloadButtonComponent,
    ExportButtonComponent,
    ImportButtonComponent,
    MatButton,
    MatIcon,
    RowNameComponent,
    TableCellDirective,
    TagComponent,
  ],
  templateUrl: './exhibitors-page.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExhibitorsPageComponent {
  private readonly grid = inject(VendorGridService);
  private readonly vendors = inject(VendorService);
  protected readonly publications = inject(PublicationService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly toasts = inject(ToastService);
  private readonly dialogs = inject(VendorFormDialogService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly archives = inject(OrgArchiveFileDownloadService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly clocks = inject(ClockService);
  private readonly orgId = adminOrgId();

  protected readonly event = adminEvent();
  /**
   * A missing configuration is mapped to an empty array, so nothing is emitted and the signal
   * stays undefined. That keeps "not known yet" apart from `false`, which `table` relies on.
   */
  private readonly isRated = toSignal(
    inject(CreditConfigService)
      .creditConfigModel(this.orgId, true)
      .pipe(concatMap((config) => (config ? [config.isVoteVendorEnabled] : []))),
  );
  /**
   * The current time is passed as a function, so that the age filters take their limits when a
   * condition is built and not when the columns were.
   */
  protected readonly table = computed(() => {
    const [event, isRated] = [this.event(), this.isRated()];
    return event && isRated !== undefined ? exhibitorsTable(event, isRated, () => this.time.now) : undefined;
  });
  protected readonly edits = new RowEdits(this.vendors.inProgress(this.orgId));
  protected readonly uploads = inject(VendorCsvUploadService);
  private readonly changed = new Subject<void>();
  protected readonly imported = this.uploads.ended(this.orgId);
  /**
   * The language to search names in is worked out anew for each state, since it depends on that
   * state's filter.
   */
  protected readonly rows = fromServer(
    (state) => this.grid.grid(this.orgId, state, this.localeOf(searchLocale(state.filter))),
    merge(this.changed, this.publications.ended, this.imported),
  );
  /**
   * An arrow function in a field keeps `this` when it is handed on as a value; a plain method
   * would lose it.
   */
  protected readonly download = (orgId: string, format: SpreadsheetFormat) => this.downloads.downloadOrgVendorCsv(orgId, format);
  protected readonly downloadLogos = () => this.archives.downloadVendorZip(this.orgId);

  /**
   * Undefined until the table with the template reference `shown` is rendered.
   */
  private readonly shown = viewChild<AdminTableComponent<VendorSource>>('shown');
  /**
   * Row ids are bare vendor ids, so the organisation is added again before the records are looked
   * up.
   */
  protected readonly deleted = (vendorIds: readonly string[]) =>
    deletedAmong(vendorIds, (ids) =>
      this.vendors.vendorProjectionArray(
        ids.map((id) => OrgVendorId.make(this.orgId, id)),
        false,
      ),
    );
  protected readonly selection = signal<GridSelection>(noSelection);
  protected readonly hasSelection = computed(() => isAnySelected(this.selection()));
  /** The backend looks which of the selected ones are not published yet. */
  protected readonly isAsking = signal(false);

  /**
   * Undefined until the event is loaded, because the clock depends on the event.
   */
  private readonly clock = computed(() => {
    const event = this.event();
    return event && this.clocks.of(event);
  });
  /**
   * `requireSync` makes Angular throw unless the stream emits on subscription; in return the
   * signal is never undefined.
   */
  private readonly reference = toSignal(this.time.referenceDate, { requireSync: true });

  protected statusOf(vendor: VendorSource) {
    return vendorStatuses[vendorStatus(vendor)];
  }

  /**
   * The unqualified call reaches the imported function, not this method. Reading the `reference`
   * signal lets the text follow the time.
   */
  protected formAge({ form }: VendorSource): string {
    return formAge(form?.mtime, this.reference().now);
  }

  /**
   * Empty for a form without a time, for time 0, and as long as the clock is unknown.
   */
  protected formTime({ form }: VendorSource): string {
    return form?.mtime.getTime() ? (this.clock()?.dateTimeAndZone(form.mtime) ?? '') : '';
  }

  /**
   * Only a dialog that closes with a truthy result announces a change; cancelling leaves the rows
   * as they are.
   */
  protected add(): void {
    this.edits.forget();
    this.dialogs
      .open(this.orgId)
      .afterClosed()
      .subscribe((isSaved) => isSaved && this.changed.next());
  }

  protected edit({ orgVendorId }: VendorSource): void {
    this.dialogs.open(this.orgId, orgVendorId);
  }

  protected async publish(): Promise<void> {
    // All three are read before the first await, so the question later speaks of the selection as
    // it was at the click, even if the user changes it meanwhile.
    const [event, selection, selected] = [this.event(), this.selection(), this.shown()!.selectedCount()];
    if (!event || this.isAsking()) return;
    // Only the mode `ALL_BUT` carries a filter, and the filter decides in which language names are
    // searched. Using the same rule as `rows` keeps the ids in line with what the table found.
    const filter = selection.mode === 'ALL_BUT' ? selection.filter : undefined;
    this.isAsking.set(true);
    const ids = await firstValueFrom(this.grid.unpublished(this.orgId, selection, this.localeOf(searchLocale(filter))));
    this.isAsking.set(false);
    // No list at all counts as an outage, whereas an empty list means that nothing is left to
    // publish. The order of these two checks matters.
    if (!ids) return this.errors.showErrorPopup(new OutageError());
    if (!ids.length) return void this.toasts.simple($localize`:@@org_admin.vendors.publish.none:They are published already.`);
    const left = await this.publications.publish(ids, selected, event);
    // Undefined means that the user declined, so the selection stays. An empty array is truthy and
    // goes on to the clearing below.
    if (!left) return;
    this.shown()?.clearSelection(left.map(({ vendorId }) => vendorId));
  }

  /** The names are searched in the event's first language, unless the user filters by those in another. */
  private localeOf(searched: Locale | undefined): Locale {
    const event = this.event();
    // With the languages English and German and English as the first, a search in German stays
    // German, while one in a language the event lacks falls back to English. Before the event is
    // loaded the result is `EN_US`.
    return searched && event?.locales.includes(searched) ? searched : (event?.primaryLocale ?? Locale.EN_US);
  }
}
