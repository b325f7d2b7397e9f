import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import type { OrgProfileId } from '@core/ids/org-ids';
import { LocaleNameService } from '@core/locale/locale-name.service';
import type { GridCondition } from '@repositories/grid/grid-state.api';
import { orgProfileApi, speakerFormInvitation } from '@repositories/org-profile/org-profile.api';
import { SpeakerService } from '@repositories/org-profile/speaker.service';
import { OrgArchiveFileDownloadService } from '@ui-kit/file-transfer/org-archive-file-download.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { refusedChange } from '../../card/refused-change';
import { adminEvent } from '../../frame/admin-event';
import { speakerForm } from '../form/person-form-kind';
import { PeopleChangeService } from './people-change.service';
import { type PeopleAction, type PeopleExport, PeopleTableComponent } from './people-table.component';
import { speakersTable } from './people.table';

/** The speakers of the event. */
@Component({
  selector: 'kiv-org-admin-people-lib-org-profile-speakers-view',
  imports: [PeopleTableComponent],
  template: `
    @if (table(); as table) {
      <mv-people-table [table]="table" [condition]="isSpeaker" [exports]="exports" [action]="emails" [form]="form" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpeakersPageComponent {
  private readonly speakers = inject(SpeakerService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly archives = inject(OrgArchiveFileDownloadService);
  private readonly changes = inject(PeopleChangeService);
  private readonly names = inject(LocaleNameService);

  private readonly event = adminEvent();
  protected readonly table = computed(() => {
    const event = this.event();
    return event && speakersTable(event, this.names);
  });
  protected readonly isSpeaker: GridCondition = { field: 'isSpeaker', operator: 'eq', value: true };
  protected readonly form = speakerForm;

  protected readonly exports: readonly PeopleExport[] = [
    {
      label: $localize`:@@org_admin.speakers.data:Speaker data`,
      icon: 'kiv-download',
      download: (orgId, selection) => this.downloads.downloadSelectedOrgSpeakerCsv(orgId, selection, SpreadsheetFormat.XLSX),
    },
    {
      label: $localize`:@@org_admin.speakers.photos:Speaker photos`,
      icon: 'kiv-picture',
      download: (orgId, selection) => this.archives.downloadSelectedSpeakerZip(orgId, selection),
    },
  ];
  protected readonly emails: PeopleAction = {
    label: $localize`:@@org_admin.speakers.send_emails:Send emails`,
    icon: 'kiv-email',
    run: (people) => this.send(people),
  };

  private send(people: readonly OrgProfileId[]) {
    const count = people.length;
    return this.changes.run(people, {
      question: {
        title:
          count === 1
            ? $localize`:@@org_admin.speakers.emails.title_one:Send an email to one speaker?`
            : $localize`:@@org_admin.speakers.emails.title:Send an email to each of ${count}:count: speakers?`,
        text: $localize`:@@org_admin.speakers.emails.text:It asks them to fill in the form about themselves, and has a link to it.`,
        ok: $localize`:@@org_admin.speakers.emails.send:Send`,
      },
      change: (id) => this.speakers.email(id, speakerFormInvitation),
      failed: (failed) => $localize`:@@org_admin.speakers.emails.failed:Not sent: ${failed}:failed: of ${count}:count:`,
      refused: (refusal) =>
        refusal.reason === orgProfileApi.sendForm.reasonEnum.SEND_FAILED
          ? $localize`:@@org_admin.speakers.emails.no_address:Please check the email address.`
          : refusedChange(refusal),
      unsure: (name) =>
        $localize`:@@org_admin.speakers.emails.unsure:It is not certain whether the email to ${name}:name: was sent. Please open that speaker, to see when the last one was sent, before you send it again.`,
    });
  }
}
