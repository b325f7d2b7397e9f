/*
 * Sets up the shared people table for everybody in the event: its columns, two downloads, the form
 * and the deletion. The table calls back with a selection, and this page decides who of it may go
 * and how to ask. A single person is handled by the deletion dialog, several by a bulk run. Both
 * paths answer in the table's terms: the people who are left, or undefined if nothing was done.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import type { OrgProfileId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { LocaleNameService } from '@core/locale/locale-name.service';
import { LoginService } from '@core/session/login.service';
import { ProfileDeleteDialogService } from '@features/participants/shared/admin/profile-delete-dialog.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { refusedChange } from '../../card/refused-change';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { personForm } from '../form/person-form-kind';
import { PeopleChangeService } from './people-change.service';
import { type PeopleAction, type PeopleExport, PeopleTableComponent } from './people-table.component';
import { peopleTable } from './people.table';

const { XLSX } = SpreadsheetFormat;

/** Everybody who belongs to the event. */
@Component({
  selector: 'kiv-org-admin-people-lib-grid-view',
  imports: [PeopleTableComponent],
  template: `
    @if (table(); as table) {
      <mv-people-table [table]="table" [exports]="exports" [action]="deletion" [form]="form" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PeoplePageComponent {
  private readonly people = inject(OrgProfileService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly deletions = inject(ProfileDeleteDialogService);
  private readonly changes = inject(PeopleChangeService);
  private readonly names = inject(LocaleNameService);
  /**
   * Read once, when the page is built; the deletion compares the selected people with it.
   */
  private readonly ownProfileId = inject(LoginService).profileId();

  private readonly event = adminEvent();
  /**
   * Undefined as long as there is no event, and the template draws no table until then. A change
   * of the event makes new columns.
   */
  protected readonly table = computed(() => {
    const event = this.event();
    return event && peopleTable(event, this.names);
  });
  protected readonly form = personForm;

  protected readonly exports: readonly PeopleExport[] = [
    {
      label: $localize`:@@org_admin.people.download:Download`,
      icon: 'kiv-download',
      // Without a selection, the download is for everybody.
      download: (orgId, selection) => this.downloads.downloadOrgProfileCsv(orgId, selection, XLSX),
    },
    {
      label: $localize`:@@org_admin.people.download_participants:Download participants`,
      icon: 'kiv-download',
      // Takes no selection: the file has all participants, whoever is selected.
      download: (orgId) => this.downloads.downloadOrgParticipantCsv(orgId, XLSX),
    },
  ];
  protected readonly deletion: PeopleAction = {
    label: $localize`:@@delete:Delete`,
    icon: 'kiv-delete',
    isDestructive: true,
    choices: [{ run: (people) => this.delete(people) }],
  };

  /**
   * The values are ignored here; the subscription lasts as long as the page.
   */
  constructor() {
    // The question before a deletion counts their sessions.
    inject(EventLectureService).list(adminOrgId(), true).pipe(takeUntilDestroyed()).subscribe();
  }

  /** Whoever is selected among others does not delete themselves. */
  private async delete(selected: readonly OrgProfileId[]) {
    // You are taken out of a selection of several, but can delete yourself if you are the only one
    // selected. You and two others: the two go to the bulk run, with the note. You and one other:
    // the dialog asks about that one, with the note. You alone: the dialog asks about you, without
    // it.
    const others = selected.filter(({ profileId }) => profileId !== this.ownProfileId);
    const people = selected.length > 1 ? others : selected;
    const staying = $localize`:@@org_admin.people.delete.not_yourself:You are selected too, but stay in the event.`;
    const note = people.length < selected.length ? staying : '';
    // The text about what is lost is still a promise here, and goes into the question as such.
    if (people.length > 1) return this.deleteAll(people, this.deletions.lossOf(people, note));
    // Needs at least one selected person. The empty array says that nobody is left over, undefined
    // that the deletion did not happen, so the table keeps its selection.
    return (await this.deletions.ask(people[0]!, note)) ? [] : undefined;
  }

  /**
   * Returns the people who were not deleted, so that the table can tell them from the others.
   */
  private deleteAll(people: readonly OrgProfileId[], text: Promise<string>) {
    return this.changes.run(people, {
      question: {
        title: $localize`:@@org_admin.people.delete.title:Delete ${numberText(people.length)}:count: people from the event?`,
        text,
        ok: $localize`:@@delete:Delete`,
        okKind: 'danger',
      },
      // Called for one person at a time; its answer decides whether the run goes on.
      change: (id) => this.people.adminRemove(id),
      done: (done, count) => $localize`:@@org_admin.people.delete.done:Deleted: ${done}:done: of ${count}:count:`,
      failed: (failed, count) => $localize`:@@org_admin.people.delete.failed:Not deleted: ${failed}:failed: of ${count}:count:`,
      refused: refusedChange,
      // For somebody whose deletion has no certain outcome; they are not among those reported as
      // not deleted.
      unsure: (name) =>
        $localize`:@@org_admin.people.delete.unsure:We could not confirm whether ${name}:name: was deleted. Please check the table before you try again.`,
    });
  }
}
