import { ChangeDetectionStrategy, Component, inject, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { FeatureService } from '@core/features/feature.service';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import type { OrgEventId } from '@core/ids/org-ids';
import { log } from '@core/log/logger';
import { MimeType } from '@core/values/mime-type';
import { GeneratedFileFacade } from '@repositories/generated-file/generated-file.facade';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { LectureCsvUploadService } from '@ui-kit/file-transfer/csv-uploads';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { FilePickerComponent } from '@ui-kit/file-upload/file-picker.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { inMemory } from '../../table/table-rows';
import { LectureFormDialogDisplayService } from '../form/lecture-form-dialog-display.service';
import { type SessionRow, sessionRows } from './session-rows';
import { sessionsTable } from './sessions.table';

/** All sessions of an event. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-grid-view',
  imports: [AdminTableComponent, FilePickerComponent, MatButton, MatIcon, MatProgressSpinner, TableCellDirective, TagComponent],
  templateUrl: './sessions-page.component.html',
  styleUrl: './sessions-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionsPageComponent {
  private readonly lectures = inject(EventLectureService);
  private readonly forms = inject(LectureFormDialogDisplayService);
  private readonly features = inject(FeatureService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly generatedFiles = inject(GeneratedFileFacade);
  private readonly uploads = inject(LectureCsvUploadService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly orgId = adminOrgId();

  protected readonly event = adminEvent();
  protected readonly table = sessionsTable;
  protected readonly rows = inMemory(sessionRows(this.orgId), sessionsTable, () => this.lectures.retryList(this.orgId));
  protected readonly spreadsheets = { mimeType: [MimeType.CSV, MimeType.XLSX, MimeType.XLS] };

  protected readonly isImporting = toSignal(this.uploads.isInProgress(this.orgId), { initialValue: false });
  protected readonly isGenerating = toSignal(this.generatedFiles.isActive, { initialValue: false });
  protected readonly isDownloading = signal(false);

  private readonly saving = toSignal(this.lectures.inProgress(this.orgId), { requireSync: true });
  private readonly lastEdited = linkedSignal<readonly OrgEventId[], OrgEventId | undefined>({
    source: this.saving,
    computation: (saving, before) => saving.at(-1) ?? before?.value,
  });

  protected isSaving({ lecture }: SessionRow): boolean {
    return this.saving().includes(lecture.orgEventId);
  }

  protected isLastEdited({ lecture }: SessionRow): boolean {
    return this.lastEdited() === lecture.orgEventId;
  }

  protected add(): void {
    this.lastEdited.set(undefined);
    this.forms.show(this.orgId);
  }

  protected edit(row: SessionRow): void {
    if (this.isSaving(row)) log.debug('ignoring cell click as edit is in progress');
    else this.forms.show(this.orgId, row.lecture.orgEventId.eventId);
  }

  protected import([file]: readonly File[]): void {
    this.lastEdited.set(undefined);
    void this.uploads.addCsv(this.orgId, file!);
  }

  protected async export(): Promise<void> {
    this.lastEdited.set(undefined);
    this.isDownloading.set(true);
    const { XLSX } = SpreadsheetFormat;
    if (this.features.asyncGeneratedFiles.isEnabled) await this.errors.follow(this.generatedFiles.generate('lectureCsv', this.orgId, XLSX));
    else await this.downloads.downloadOrgLectureCsv(this.orgId, XLSX);
    this.isDownloading.set(false);
  }
}
