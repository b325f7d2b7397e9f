/*
 * Offers a button that downloads the participants of the given kinds of meeting as a spreadsheet.
 * The table around it passes the kinds, the organisation comes from the admin frame, and the
 * download button runs the function it is handed.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import type { EventType } from '@repositories/organization/event-type';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { adminOrgId } from '../frame/admin-org-id';
import { DownloadButtonComponent } from '../table/download-button.component';

/** In the toolbar of a table of meetings: a workbook of who takes part in them. */
@Component({
  selector: 'mv-meeting-export-button',
  imports: [DownloadButtonComponent],
  template: `
    <mv-download-button [download]="download">
      <ng-container i18n="@@org_admin.lectures.export">Export</ng-container>
    </mv-download-button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MeetingExportButtonComponent {
  readonly eventTypes = input.required<readonly EventType[]>();

  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly orgId = adminOrgId();

  /**
   * An arrow function keeps `this` when the template passes it on. It reads `eventTypes` only when
   * it is called, so the export follows the input as it is then. The last argument makes the
   * result a workbook, although the method is named after CSV.
   */
  protected readonly download = () => this.downloads.downloadOrgEventParticipantCsv(this.orgId, this.eventTypes(), SpreadsheetFormat.XLSX);
}
