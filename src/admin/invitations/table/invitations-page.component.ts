/*
 * Runs the invitations page: it feeds the table, follows the backend queue, and lets the user
 * edit, import, export, mail and remove invitations. Row changes meet in the `changed` subject,
 * which makes `rows` read again; it is fed by the queue, by finished imports and by the actions
 * here. Sending and reminding share `mail`, which first asks the backend who is concerned, then
 * puts a question, and checks once more on confirmation. After mailing or removing, `done` clears
 * the selection and reloads.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { OrgInviteId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import { LocaleNameService } from '@core/locale/locale-name.service';
import { OutageError } from '@core/requests/outage';
import type { Run } from '@core/view-model/user-action';
import { type GridSelection, isAnySelected, noSelection } from '@repositories/grid/grid-selection.api';
import { OrgInviteStatus } from '@repositories/invite/invite.api';
import { InviteService, type OrgInviteModel } from '@repositories/invite/invite.service';
import { ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { InviteCsvUploadService } from '@ui-kit/file-transfer/csv-uploads';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { combineLatest, filter, firstValueFrom, map, merge, of, pairwise, share, startWith, Subject, switchMap, tap } from 'rxjs';
import { shortFormDialog } from '../../card/dialog-form.component';
import { refusedChange } from '../../card/refused-change';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { DownloadButtonComponent } from '../../table/download-button.component';
import { ImportButtonComponent } from '../../table/import-button.component';
import { deletedAmong } from '../../table/row-records';
import { InvitationDialogComponent } from '../dialog/invitation-dialog.component';
import { mailQuestion, nobodyToRemind, toRemind } from '../mail-question';
import { queueAwaited, queueView } from '../queue-view';
import { invitationRows } from './invitation-rows';
import { errorText, type InvitationRow, invitationsTable, inviteStatusLabels } from './invitations.table';

/**
 * SUCCESS and REMINDED have no entry, so `toneOf` returns undefined for them.
 */
const tones = { [OrgInviteStatus.ERROR]: 'error', [OrgInviteStatus.REGISTERED]: 'success', [OrgInviteStatus.NOT_SEND]: 'warning' } as const;

/** Everybody who gets an invitation once more. */
const notJoined = OrgInviteStatus.values.filter((it) => it !== OrgInviteStatus.REGISTERED);

/** E-mails to selected people. */
interface Mailing {
  /**
   * `count` arrives already formatted for the locale, so it must not be treated as a number.
   */
  readonly text: (count: string) => string;
  /** In its place, if none of them gets one. */
  readonly nobody: string;
  /** Those without such an e-mail, and those who have got one. */
  readonly before: readonly OrgInviteStatus[];
  /**
   * Checked when the user confirms, to find people who have received the e-mail since the question
   * was put.
   */
  readonly after: readonly OrgInviteStatus[];
  /**
   * Receives the ids settled before the question, not the live selection of the table.
   */
  readonly run: (selection: GridSelection) => ReturnType<Run>;
}

/** The people who were invited to the event, and how far their invitations are. */
@Component({
  selector: 'kiv-org-admin-invite-lib-grid-view',
  imports: [AdminTableComponent, DownloadButtonComponent, ImportButtonComponent, MatButton, MatIcon, TableCellDirective, TagComponent],
  templateUrl: './invitations-page.component.html',
  styleUrl: './invitations-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvitationsPageComponent {
  private readonly invites = inject(InviteService);
  private readonly deletion = inject(DeletionService);
  private readonly dialogs = inject(DialogService);
  /**
   * `mailQuestion` calls `inject` itself, so it has to be called while the component is being
   * created, not in a click handler.
   */
  private readonly ask = mailQuestion();
  private readonly notices = inject(ConfirmationDialogService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly languages = inject(LocaleNameService);
  private readonly orgId = adminOrgId();

  private readonly event = adminEvent();
  /**
   * Undefined until the event has loaded, because the ticket and category columns take their
   * labels and choices from it.
   */
  protected readonly table = computed(() => {
    const event = this.event();
    return event && invitationsTable(event, this.languages);
  });
  /**
   * Undefined as long as no table is rendered, hence the optional calls on it below.
   */
  private readonly grid = viewChild<AdminTableComponent<InvitationRow>>(AdminTableComponent);
  protected readonly uploads = inject(InviteCsvUploadService);
  protected readonly imported = this.uploads.ended(this.orgId);

  /** Rows may have come, gone or got another status. */
  private readonly changed = new Subject<unknown>();
  protected readonly rows = invitationRows(this.orgId, this.changed);

  /**
   * `share` lets the signal below and the constructor use one subscription to the status instead
   * of opening two.
   */
  private readonly queueStatus = this.invites.inviteQueueStatus(this.orgId).pipe(map(queueView), share());
  protected readonly queue = toSignal(this.queueStatus, { initialValue: queueAwaited });

  protected readonly deleted = (inviteIds: readonly string[]) =>
    deletedAmong(inviteIds, (ids) =>
      this.invites.inviteModelArray(
        ids.map((id) => OrgInviteId.make(this.orgId, id)),
        true,
      ),
    );
  protected readonly selection = signal<GridSelection>(noSelection);
  /** The backend looks who of them gets an e-mail. */
  protected readonly isAsking = signal(false);
  protected readonly hasSelection = computed(() => isAnySelected(this.selection()));

  protected readonly errorText = errorText;
  protected readonly statusLabels = inviteStatusLabels;
  protected readonly download = () => this.downloads.downloadOrgInviteCsv(this.orgId, this.selection(), SpreadsheetFormat.XLSX);

  constructor() {
    // Reloads the rows if either of two successive statuses is running. Idle to running and
    // running to running show progress, and running to idle picks up the final result; idle to
    // idle is dropped. `startWith` gives the first status a partner, so a queue that is already
    // running on arrival counts too.
    const worked = this.queueStatus.pipe(
      startWith(undefined),
      pairwise(),
      filter((statuses) => statuses.some((it) => it?.isRunning)),
    );
    // The queue may have finished a short task before its status is read.
    merge(worked, this.imported).pipe(takeUntilDestroyed()).subscribe(this.changed);
  }

  protected toneOf(status: OrgInviteStatus) {
    // The cast widens the keys to every status, so that one without a tone can be looked up and
    // give undefined.
    return (tones as Partial<Record<OrgInviteStatus, 'error' | 'success' | 'warning'>>)[status];
  }

  /**
   * Without `invite` the dialog is for a new invitation; with it, for that one. Nothing opens
   * before the event is known.
   */
  protected edit(invite?: OrgInviteModel): void {
    const event = this.event();
    if (!event) return;
    const options = { ...shortFormDialog, autoFocus: 'first-tabbable', data: { event, invite } } as const;
    const dialog = this.dialogs.open<InvitationDialogComponent, boolean>(InvitationDialogComponent, options);
    // Taken while the dialog is open and read after it has closed: if it is true, the table
    // reloads even though the form was not saved.
    const { hasLetIn } = dialog.componentInstance;
    dialog.afterClosed().subscribe((isSaved) => {
      if (!isSaved && !hasLetIn()) return;
      // A new invitation is at the top of the list, so the table goes back there, without any filter.
      if (!invite) this.grid()?.showAll();
      this.changed.next(undefined);
    });
  }

  protected send(): Promise<void> {
    // Everybody but the REGISTERED is addressed. Only NOT_SEND and ERROR count as not having got
    // it, so those who are SUCCESS or REMINDED are announced as getting it again.
    return this.mail(notJoined, {
      text: (count) =>
        $localize`:@@org_admin.invite.send_selected.text:You are about to send invitations to those selected who have not joined the event (${count}:count:). Continue?`,
      nobody: $localize`:@@org_admin.invite.send_selected.nobody:Nobody gets an invitation: those selected have joined the event already.`,
      before: [OrgInviteStatus.NOT_SEND, OrgInviteStatus.ERROR],
      after: toRemind,
      run: (selection) => this.invites.send(this.orgId, selection),
    });
  }

  protected remind(): Promise<void> {
    // People already REMINDED are addressed too. As `before` holds just SUCCESS, they are the ones
    // counted as getting a reminder again.
    return this.mail(toRemind, {
      text: (count) =>
        $localize`:@@org_admin.invite.remind_selected.text:You are about to send reminders to those selected who were invited and have not joined the event (${count}:count:). Continue?`,
      nobody: nobodyToRemind,
      before: [OrgInviteStatus.SUCCESS],
      after: [OrgInviteStatus.REMINDED],
      run: (selection) => this.invites.remind(this.orgId, selection),
    });
  }

  protected remove(): void {
    // Kept in a constant so that the text and the removal concern the same invitations, even if
    // the selection changes while the dialog is open.
    const selection = this.selection();
    void this.deletion.ask({
      title: $localize`:@@edit_product_lib.delete.title:This action is irreversible`,
      text: this.lossOf(selection),
      // The list is cleared and reloaded only on SUCCESS; any other result goes on to the dialog
      // untouched.
      run: () => this.invites.removeSelected(this.orgId, selection).pipe(tap(({ status }) => status === 'SUCCESS' && this.done())),
      refused: refusedChange,
      answers: [$localize`:@@cancel:Cancel`, $localize`:@@org_admin.invite.remove:Remove`],
    });
  }

  /**
   * Describes what the removal costs. Both lookups run side by side, and the text is ready once
   * each has given its first answer.
   */
  private async lossOf(selection: GridSelection): Promise<string> {
    const count = numberText(this.grid()?.selectedCount() ?? 0);
    const [unused, joined] = await firstValueFrom(
      combineLatest([toRemind, [OrgInviteStatus.REGISTERED]].map((it) => this.invites.selected(this.orgId, selection, it))),
    );
    // An undefined `unused` means that the number could not be found out, so the warning is given
    // without it.
    const loss = unused
      ? $localize`:@@org_admin.invite.remove.unused:Sent, and not used yet: ${numberText(unused.length)}:count:. Nobody can join with these any more.`
      : $localize`:@@org_admin.invite.remove.unused_unknown:Nobody can join with them any more.`;
    const question = $localize`:@@org_admin.invite.remove.text:Do you want to remove the selected invitations (${count}:count:)?`;
    const stay = $localize`:@@org_admin.invite.remove.joined:Those who have joined stay in the event.`;
    // Only a known zero drops a sentence; undefined keeps it, as `undefined !== 0` is true. With
    // two unused invitations and none joined, the text is the question and the loss of 2, without
    // the sentence about those who stay.
    return [question, unused?.length !== 0 && loss, joined?.length !== 0 && stay].filter(Boolean).join(' ');
  }

  /** Another press is about others. */
  private done(): void {
    this.grid()?.clearSelection();
    this.changed.next(undefined);
  }

  /** To those selected who have one of the statuses. */
  private async mail(statuses: readonly OrgInviteStatus[], { text, nobody, before, after, run }: Mailing): Promise<void> {
    // A second press while the first lookup is under way is ignored, so that two questions cannot
    // open.
    if (this.isAsking()) return;
    this.isAsking.set(true);
    const selected = (among: readonly OrgInviteStatus[]) => this.invites.selected(this.orgId, this.selection(), among);
    // Both calls read the selection before the wait, so the two answers are about the same choice
    // of rows.
    const [ids, unsent] = await firstValueFrom(combineLatest([selected(statuses), selected(before)]));
    this.isAsking.set(false);
    // Undefined means that there was no answer, which is different from the empty list handled
    // next.
    if (!ids) return this.errors.showErrorPopup(new OutageError());
    if (!ids.length) return void this.notices.open({ text: nobody, hideCancel: true });
    // With ids a, b, c and only a in `unsent`, the result is 2. If `unsent` is unknown it is 0,
    // and the sentence about repeats is left out.
    const again = unsent ? ids.filter((id) => !unsent.includes(id)).length : 0;
    const repeated = $localize`:@@org_admin.invite.sent_again:Those who have got it already, and get it again: ${numberText(again)}:count:.`;
    // From here on the people are fixed by id, so nobody who matches the filter later is mailed
    // without having been counted in the question.
    const selection = { mode: 'PICKED', ids } as const;
    // Belongs to this one question: the warning below appears at most once, and the next
    // confirmation goes through.
    let isWarned = false;
    /** They may have been sent since the question came, by somebody else or by an attempt without an answer. */
    const send = () =>
      this.invites.selected(this.orgId, selection, after).pipe(
        switchMap((sent): ReturnType<Run> => {
          // Counts only people who had not got the e-mail when the question was put. If `unsent`
          // was a and b, and a and c have it now, the count is 1: c was already announced as a
          // repeat. Without an answer to either lookup the count is undefined and the sending goes
          // ahead.
          const count = sent?.filter((id) => unsent?.includes(id)).length;
          if (!count || isWarned) return run(selection);
          isWarned = true;
          const message = $localize`:@@org_admin.invite.sent_since:Some of them have got it meanwhile (${numberText(count)}:count:). “OK” sends it to everybody all the same.`;
          // Reported as an error in place of running, so nothing is sent by this confirmation.
          return of({ status: 'ERROR', message });
        }),
      );
    // A zero in `again` is filtered out, which leaves the bare question without a blank line after
    // it.
    const question = [text(numberText(ids.length)), again && repeated].filter(Boolean).join('\n\n');
    // Cancelling gives no true result, so the selection then stays as it was.
    this.ask(question, send).subscribe((isDone) => isDone && this.done());
  }
}
