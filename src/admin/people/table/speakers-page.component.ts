/*
 * Shows the people table narrowed to speakers, with two exports and a menu for sending them
 * e-mails. The event signal drives the view: until it has a value nothing is rendered, and when it
 * changes, both the table and the e-mail choices are computed again. The condition, the form and
 * the exports do not depend on the event and are set once, when the component is created.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FeatureService } from '@core/features/feature.service';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { LocaleNameService } from '@core/locale/locale-name.service';
import { ClockService } from '@core/time/clock.service';
import { GeneratedFileFacade } from '@repositories/generated-file/generated-file.facade';
import type { GridCondition } from '@repositories/grid/grid-state.api';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { OrgArchiveFileDownloadService } from '@ui-kit/file-transfer/org-archive-file-download.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { adminEvent } from '../../frame/admin-event';
import type { EventSource } from '../../frame/console-page';
import { SpeakerEmailService } from '../emails/speaker-email.service';
import { speakerEmails } from '../emails/speaker-emails';
import { speakerForm } from '../form/person-form-kind';
import { type PeopleAction, type PeopleExport, PeopleTableComponent } from './people-table.component';
import { speakersTable } from './people.table';

/** The speakers of the event. */
@Component({
  selector: 'kiv-org-admin-people-lib-org-profile-speakers-view',
  imports: [PeopleTableComponent],
  template: `
    @if (view(); as view) {
      <mv-people-table [table]="view.table" [condition]="isSpeaker" [exports]="exports" [action]="view.emails" [form]="form" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpeakersPageComponent {
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly archives = inject(OrgArchiveFileDownloadService);
  private readonly generatedFiles = inject(GeneratedFileFacade);
  private readonly errors = inject(ErrorNotificationService);
  private readonly mails = inject(SpeakerEmailService);
  private readonly names = inject(LocaleNameService);
  private readonly clock = inject(ClockService).here;

  private readonly event = adminEvent();
  /**
   * Table and e-mail action are made together from one event, so the template never combines parts
   * of two different ones.
   */
  protected readonly view = computed(() => {
    const event = this.event();
    return event && { table: speakersTable(event, this.names), emails: this.emails(event) };
  });
  /**
   * The columns alone do not limit the rows; this condition is what restricts the table to
   * speakers.
   */
  protected readonly isSpeaker: GridCondition = { field: 'isSpeaker', operator: 'eq', value: true };
  protected readonly form = speakerForm;

  /**
   * Calls inject and toSignal while the field initialises, which is inside the injection context;
   * in a later callback they would throw. The field also reads generatedFiles at once, so it must
   * stay below that one. With the feature off, false is spread, which adds nothing, and the export
   * has no generate or isGenerating.
   */
  protected readonly exports: readonly PeopleExport[] = [
    {
      label: $localize`:@@org_admin.speakers.data:Speaker data`,
      icon: 'kiv-download',
      download: (orgId, selection) => this.downloads.downloadSelectedOrgSpeakerCsv(orgId, selection, SpreadsheetFormat.XLSX),
      ...(inject(FeatureService).asyncGeneratedFiles.isEnabled && {
        // Gets just the organisation's id, whereas download is also handed the selection.
        generate: (orgId) => this.errors.follow(this.generatedFiles.generate('speakerCsv', orgId, SpreadsheetFormat.XLSX)),
        isGenerating: toSignal(this.generatedFiles.isActive, { initialValue: false }),
      }),
    },
    {
      label: $localize`:@@org_admin.speakers.photos:Speaker photos`,
      icon: 'kiv-picture',
      download: (orgId, selection) => this.archives.downloadSelectedSpeakerZip(orgId, selection),
    },
  ];
  private emails(event: EventSource): PeopleAction {
    return {
      label: $localize`:@@org_admin.speakers.send_emails:Send emails`,
      icon: 'kiv-email',
      choices: speakerEmails(event, this.clock).map(({ label, customEmailId }) => ({
        label,
        // The id is captured for each choice, so one handler serves the whole menu and differs
        // only in the e-mail that it passes on.
        run: (people) => this.mails.send(people, customEmailId),
      })),
    };
  }
}
