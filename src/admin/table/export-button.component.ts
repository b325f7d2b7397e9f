/*
 * Offers the export of a table as a button that picks one of two ways at each click. The inner
 * download button calls `run` and waits for its promise. `run` either calls the function that the
 * parent gave or has the facade generate a file, and while the facade reports one as active, the
 * button is busy as well. The label speaks of all rows as soon as a filter or a selection could
 * suggest otherwise.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FeatureService } from '@core/features/feature.service';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { GeneratedFileFacade } from '@repositories/generated-file/generated-file.facade';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { adminOrgId } from '../frame/admin-org-id';
import { AdminTableComponent } from './admin-table.component';
import { DownloadButtonComponent } from './download-button.component';

type Download = (orgId: string, format: SpreadsheetFormat) => Promise<void>;

/**
 * Exports all rows of the table around it as a workbook: at once with `download`, or in the background where the backend does that.
 * `<mv-export-button kind="lectureCsv" [download]="download" />`
 */
@Component({
  selector: 'mv-export-button',
  imports: [DownloadButtonComponent],
  template: `
    <mv-download-button [download]="run" [isBusy]="isGenerating()">
      @if (table.isFiltered() || table.selectedCount()) {
        <ng-container i18n="@@org_admin.grid.export_all">Export all</ng-container>
      } @else {
        <ng-container i18n="@@org_admin.lectures.export">Export</ng-container>
      }
    </mv-download-button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExportButtonComponent {
  readonly kind = input.required<Parameters<GeneratedFileFacade['generate']>[0]>();
  readonly download = input.required<Download>();

  /**
   * Has to be found in a parent: outside of an admin table this injection throws.
   */
  protected readonly table = inject(AdminTableComponent);
  private readonly features = inject(FeatureService);
  private readonly generatedFiles = inject(GeneratedFileFacade);
  private readonly errors = inject(ErrorNotificationService);
  private readonly orgId = adminOrgId();
  protected readonly isGenerating = toSignal(this.generatedFiles.isActive, { initialValue: false });

  /**
   * An arrow function in a field, as the button gets it as a value and calls it on its own: a
   * method would lose `this`.
   */
  protected readonly run = async () => {
    const { XLSX } = SpreadsheetFormat;
    // Returned, so that the button waits until the download is done. `kind` plays no part here.
    if (!this.features.asyncGeneratedFiles.isEnabled) return this.download()(this.orgId, XLSX);
    await this.errors.follow(this.generatedFiles.generate(this.kind(), this.orgId, XLSX));
  };
}
