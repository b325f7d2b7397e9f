import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import { LocaleNameService } from '@core/locale/locale-name.service';
import type { Outcome } from '@core/view-model/user-action';
import { type GridSelection, isAnySelected, noSelection } from '@repositories/grid/grid-selection.api';
import { OrgInviteStatus } from '@repositories/invite/invite.api';
import { InviteService } from '@repositories/invite/invite.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { InviteCsvUploadService } from '@ui-kit/file-transfer/csv-uploads';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { filter, merge, type Observable, pairwise, share, startWith, Subject, tap } from 'rxjs';
import { refusedChange } from '../../card/refused-change';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { AdminTableComponent, TableCellDirective } from '../../table/admin-table.component';
import { DownloadButtonComponent } from '../../table/download-button.component';
import { ImportButtonComponent } from '../../table/import-button.component';
import { InvitationDialogComponent } from '../dialog/invitation-dialog.component';
import { queueText, unsureSent } from '../queue-text';
import { invitationRows } from './invitation-rows';
import { errorText, type InvitationRow, invitationsTable, statusLabels } from './invitations.table';

const tones = { [OrgInviteStatus.ERROR]: 'error', [OrgInviteStatus.REGISTERED]: 'success', [OrgInviteStatus.NOT_SEND]: 'warning' } as const;

/** The people who were invited to the event, and how far their invitations are. */
@Component({
  selector: 'kiv-org-admin-invite-lib-grid-view',
  imports: [
    AdminTableComponent,
    DownloadButtonComponent,
    ImportButtonComponent,
    InvitationDialogComponent,
    MatButton,
    MatIcon,
    TableCellDirective,
    TagComponent,
  ],
  templateUrl: './invitations-page.component.html',
  styleUrl: './invitations-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvitationsPageComponent {
  private readonly invites = inject(InviteService);
  private readonly deletion = inject(DeletionService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly languages = inject(LocaleNameService);
  private readonly orgId = adminOrgId();

  private readonly event = adminEvent();
  protected readonly table = computed(() => {
    const event = this.event();
    return event && invitationsTable(event, this.languages);
  });
  private readonly grid = viewChild<AdminTableComponent<InvitationRow>>(AdminTableComponent);
  protected readonly uploads = inject(InviteCsvUploadService);

  /** Rows may have come, gone or got another status. */
  private readonly changed = new Subject<unknown>();
  private readonly rowsOf = invitationRows(this.orgId);
  protected readonly rows = signal(this.rowsOf(this.changed));

  private readonly queueStatus = this.invites.inviteQueueStatus(this.orgId).pipe(share());
  protected readonly queue = toSignal(this.queueStatus);
  /** The backend has not answered yet. */
  protected readonly isAsking = signal(false);
  /** Until the queue is known, nobody knows whether it works. */
  protected readonly isLocked = computed(() => this.isAsking() || (this.queue()?.stats.isRunning ?? true));

  protected readonly selection = signal<GridSelection>(noSelection);
  protected readonly hasSelection = computed(() => isAnySelected(this.selection()));

  protected readonly textOf = queueText;
  protected readonly errorText = errorText;
  protected readonly statusLabels = statusLabels;
  protected readonly download = () => this.downloads.downloadOrgInviteCsv(this.orgId, this.selection(), SpreadsheetFormat.XLSX);

  constructor() {
    const worked = this.queueStatus.pipe(
      startWith(undefined),
      pairwise(),
      filter((statuses) => statuses.some((it) => it?.stats.isRunning)),
    );
    // The queue may have finished a short task before its status is read.
    merge(worked, this.uploads.ended(this.orgId)).pipe(takeUntilDestroyed()).subscribe(this.changed);
  }

  protected toneOf(status: OrgInviteStatus) {
    return (tones as Partial<Record<OrgInviteStatus, 'error' | 'success' | 'warning'>>)[status];
  }

  /** A new invitation is at the top of the list, so the table goes back there, without any filter. */
  protected show({ isNew }: { readonly isNew: boolean }): void {
    if (isNew) this.rows.set(this.rowsOf(this.changed));
    else this.changed.next(undefined);
  }

  protected send(): void {
    void this.follow(this.invites.send(this.orgId, this.selection()));
  }

  protected remind(): void {
    void this.follow(this.invites.remind(this.orgId, this.selection()));
  }

  protected remove(): void {
    const selection = this.selection();
    void this.deletion.ask({
      title: $localize`:@@edit_product_lib.delete.title:This action is irreversible`,
      text: $localize`:@@org_admin.invite.remove.text:Do you want to remove the selected invitations?`,
      run: () => this.invites.removeSelected(this.orgId, selection).pipe(tap(({ status }) => status === 'SUCCESS' && this.removed())),
      refused: refusedChange,
      answers: [$localize`:@@cancel:Cancel`, $localize`:@@org_admin.invite.remove:Remove`],
    });
  }

  private removed(): void {
    this.grid()?.clearSelection();
    this.changed.next(undefined);
  }

  private async follow(change: Observable<Outcome>): Promise<void> {
    this.isAsking.set(true);
    await this.errors.follow(change, refusedChange, unsureSent);
    this.changed.next(undefined);
    this.isAsking.set(false);
  }
}
