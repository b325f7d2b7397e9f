import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import type { Run } from '@core/view-model/user-action';
import { InviteSendPolicy } from '@repositories/invite/invite.api';
import { InviteService } from '@repositories/invite/invite.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { InviteCsvUploadService } from '@ui-kit/file-transfer/csv-uploads';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { HelpCardComponent } from '@ui-kit/help/help-card.component';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { filter, type Observable } from 'rxjs';
import { CardFrameComponent } from '../../card/card-frame.component';
import { refusedChange } from '../../card/refused-change';
import { SettingsCardComponent } from '../../card/settings-card.component';
import { adminOrgId } from '../../frame/admin-org-id';
import { ConsoleMenuViewModel } from '../../frame/console-menu.view-model';
import { DownloadButtonComponent } from '../../table/download-button.component';
import { ImportButtonComponent } from '../../table/import-button.component';
import { InvitationDialogComponent } from '../dialog/invitation-dialog.component';
import { queueText, unsureSent } from '../queue-text';
import { automationWarning, warningTitle } from './automation-warning';
import { invitationPolicyCard } from './invitation-policy.card';

/** What is done with all invitations at once, and their settings. */
@Component({
  selector: 'kiv-org-admin-invite-lib-basic-view',
  imports: [
    CardFrameComponent,
    DownloadButtonComponent,
    HelpCardComponent,
    ImportButtonComponent,
    InvitationDialogComponent,
    MatButton,
    MatIcon,
    SettingsCardComponent,
    SlideToggleModule,
  ],
  providers: [ConsoleMenuViewModel],
  templateUrl: './invitation-actions-page.component.html',
  styleUrl: './invitation-actions-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvitationActionsPageComponent {
  private readonly invites = inject(InviteService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly menu = inject(ConsoleMenuViewModel);
  private readonly orgId = adminOrgId();

  protected readonly policyCard = invitationPolicyCard;
  protected readonly uploads = inject(InviteCsvUploadService);
  protected readonly queue = toSignal(this.invites.inviteQueueStatus(this.orgId));
  protected readonly isLocked = computed(() => this.queue()?.stats.isRunning ?? true);
  protected readonly textOf = queueText;

  private readonly config = toSignal(this.invites.readConfig(this.orgId).pipe(filter((it) => !!it?.isNormal())));
  /** Undefined until the settings are there. */
  protected readonly isAutomatic = computed(() => {
    const config = this.config();
    return config && config.sendPolicy === InviteSendPolicy.AUTOMATIC;
  });

  private readonly areas = toSignal(this.menu.view);
  /** Where the texts of the e-mails are edited, if the event has such a page. */
  protected readonly emailPage = computed(() => this.areas()?.areas.find(({ event }) => event === 'EMAIL_CONFIGURATIONS_EMAILS')?.event);

  protected readonly downloadInvitations = () => this.downloads.downloadOrgInviteCsv(this.orgId, undefined, SpreadsheetFormat.XLSX);
  protected readonly downloadParticipants = () => this.downloads.downloadOrgParticipantCsv(this.orgId, SpreadsheetFormat.XLSX);

  protected sendAll(): void {
    this.ask($localize`:@@org_admin.invite.send_all.text:You are about to send all unsent invitations. Continue?`, () =>
      this.invites.send(this.orgId),
    );
  }

  protected remindAll(): void {
    this.ask($localize`:@@org_admin.invite.remind_all.text:You are about to send reminders to all previously sent invites. Continue?`, () =>
      this.invites.remind(this.orgId),
    );
  }

  /** The switch goes back if the organiser or the backend refuses. */
  protected switchAutomation(toggle: { checked: boolean }): void {
    const policy = toggle.checked ? InviteSendPolicy.AUTOMATIC : InviteSendPolicy.MANUAL;
    const change = { inviteSendPolicy: InviteSendPolicy.toJson(policy) };
    this.ask(automationWarning(policy), () => this.invites.updateConfig(this.orgId, change)).subscribe(
      () => (toggle.checked = !!this.isAutomatic()),
    );
  }

  protected openEmails(): void {
    const page = this.emailPage();
    if (page) void this.menu.handle(page);
  }

  private ask(text: string, run: Run): Observable<unknown> {
    return this.dialogs.open({
      title: warningTitle,
      text,
      cancelButton: { label: $localize`:@@confirmation_dialog.cancel:Cancel` },
      submitButton: { label: $localize`:@@confirmation_dialog.ok:OK`, run, refused: refusedChange, unsure: unsureSent },
    });
  }
}
