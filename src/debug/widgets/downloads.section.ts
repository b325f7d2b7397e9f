/*
 * Starts sample downloads from buttons. Plain files go through download, which wraps an address
 * for the file service, while the calendar and spreadsheet buttons call their services directly
 * from the template with fixed sample ids.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { HttpFileDownloadService } from '@ui-kit/file-transfer/http-file-download.service';
import { ICalOpenService } from '@ui-kit/file-transfer/i-cal-open.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, SampleComponent],
  template: `
    <mv-sample caption="A file. Where a server lets no page read it, a link opens it in a tab">
      <div class="abreast">
        <button matButton="outlined" (click)="download('/sample/media/slides.pdf')">Slides</button>
        <button matButton="outlined" (click)="download('/sample/media/missing.pdf')">Missing slides</button>
        <button matButton="outlined" (click)="download('https://files.mivora.test/slides.pdf')">Slides of another server</button>
      </div>
    </mv-sample>
    <mv-sample caption="For those who are logged in: a calendar file, and a spreadsheet for organisers">
      <div class="abreast">
        <button matButton="outlined" (click)="calendar.openEvent('session1')">Add to calendar</button>
        <button matButton="outlined" (click)="spreadsheets.downloadOrgParticipantCsv('expo', format)">Participants</button>
      </div>
    </mv-sample>
  `,
})
export class DownloadsSection {
  private readonly downloads = inject(HttpFileDownloadService);
  protected readonly calendar = inject(ICalOpenService);
  protected readonly spreadsheets = inject(OrgCsvFileDownloadService);
  /**
   * The template cannot reach the imported enum, so the chosen member is exposed as a field.
   */
  protected readonly format = SpreadsheetFormat.XLSX;

  /**
   * The service takes an async function that yields name and address, not the address itself. The
   * name is the same for each button, so the three samples differ only in where the address leads:
   * a file of this server, a missing one, or another server. The void drops the result, so nothing
   * here waits for the download or reports on it.
   */
  protected download(url: string): void {
    void this.downloads.httpGetDownload(async () => ({ name: 'slides.pdf', url }));
  }
}
