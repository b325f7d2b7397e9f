/*
 * Connects the sessions table of one event with its data and actions: loading, adding, editing,
 * uploads and downloads. Rows come from `sessionRows` and are paged by `inMemory`, while
 * `RowEdits` follows the saves in progress and can keep a row from being opened. The fields are
 * set up in order and within the injection context that `sessionRows` needs.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { SpreadsheetFormat } from '@core/files/org-export.api';
import { log } from '@core/log/logger';
import { LectureFormService } from '@repositories/lecture-form/lecture-form.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { LectureCsvUploadService } from '@ui-kit/file-transfer/csv-uploads';
import { OrgArchiveFileDownloadService } from '@ui-kit/file-transfer/org-archive-file-download.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { DownloadButtonComponent } from '../../table/download-button.component';
import { ExportButtonComponent } from '../../table/export-button.component';
import { ImportButtonComponent } from '../../table/import-button.component';
import { RowEdits } from '../../table/row-edits';
import { RowNameComponent } from '../../table/row-name.component';
import { inMemory } from '../../table/table-rows';
import { LectureFormDialogService } from '../form/lecture-form-dialog.service';
import { type SessionRow, sessionRows } from './session-rows';
import { sessionsTable } from './sessions.table';

/** All sessions of an event. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-grid-view',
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
  templateUrl: './sessions-page.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionsPageComponent {
  private readonly lectures = inject(EventLectureService);
  private readonly proposals = inject(LectureFormService);
  private readonly forms = inject(LectureFormDialogService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly archives = inject(OrgArchiveFileDownloadService);
  /**
   * Must stay above the fields that read it while they are initialised, `rows` and `edits`.
   */
  private readonly orgId = adminOrgId();

  protected readonly event = adminEvent();
  protected readonly table = sessionsTable;
  /**
   * The callback loads again the two things that can turn the rows into an error: the list of
   * lectures and their forms. Forms of other organizations are left as they are.
   */
  protected readonly rows = inMemory(sessionRows(this.orgId), sessionsTable, () => {
    this.lectures.retryList(this.orgId);
    this.proposals.reload(({ orgId }) => orgId === this.orgId);
  });
  protected readonly edits = new RowEdits(this.lectures.inProgress(this.orgId));
  protected readonly uploads = inject(LectureCsvUploadService);
  /**
   * An arrow function keeps `this` when it is handed on as a value. The organization comes from
   * the caller here, whereas `downloadPictures` takes that of the page.
   */
  protected readonly download = (orgId: string, format: SpreadsheetFormat) => this.downloads.downloadOrgLectureCsv(orgId, format);
  protected readonly downloadPictures = () => this.archives.downloadLectureZip(this.orgId);

  /**
   * Forgets earlier edits first, then opens the dialog without an event id, since there is no
   * session yet.
   */
  protected add(): void {
    this.edits.forget();
    this.forms.open(this.orgId);
  }

  /**
   * While a session is being saved, the click is only logged, so the form does not open on values
   * about to change. Other sessions can still be opened meanwhile.
   */
  protected edit({ lecture: { orgEventId } }: SessionRow): void {
    if (this.edits.isSaving(orgEventId)) log.debug('ignoring cell click as edit is in progress');
    else this.forms.open(this.orgId, orgEventId.eventId);
  }
}
