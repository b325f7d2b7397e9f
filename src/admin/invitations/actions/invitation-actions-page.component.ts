/*
 * Lets organisers act on all invitations of an event at once: send, remind, import, download and
 * switch automatic sending. Sending and reminding count first, stop with a notice if the count is
 * zero, and otherwise ask before the request is made. The switch goes through a question as well.
 * These paths share `isCounting`, which is set while the number is being fetched. Settings, queue
 * and menu arrive as signals, so the view has to cope with values that are not there yet.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { SpreadsheetFormat } from '@core/files/org-export.api';
import type { OrgAdminMenuItem } from '@navigation/states/org-admin-menu-item';
import { InviteSendPolicy, OrgInviteStatus } from '@repositories/invite/invite.api';
import { InviteConfigService } from '@repositories/invite/invite-config.service';
import { InviteService } from '@repositories/invite/invite.service';
import { ConfirmationDialogService } from '@ui-kit/dialogs/confirmation-dialog.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { InviteCsvUploadService } from '@ui-kit/file-transfer/csv-uploads';
import { OrgCsvFileDownloadService } from '@ui-kit/file-transfer/org-csv-file-download.service';
import { HelpCardComponent } from '@ui-kit/help/help-card.component';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { filter, firstValueFrom, map } from 'rxjs';
import { CardFrameComponent } from '../../card/card-frame.component';
import { shortFormDialog } from '../../card/dialog-form.component';
import { SettingsCardComponent } from '../../card/settings-card.component';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { ConsoleMenuViewModel } from '../../frame/console-menu.view-model';
import { DownloadButtonComponent } from '../../table/download-button.component';
import { ImportButtonComponent } from '../../table/import-button.component';
import { InvitationDialogComponent } from '../dialog/invitation-dialog.component';
import { inBrackets, mailQuestion, nobodyToRemind, toRemind } from '../mail-question';
import { queueAwaited, queueView } from '../queue-view';
import { automationWarning, inviteConfigChange } from './automation';
import { invitationPolicyCard } from './invitation-policy.card';

/** What is done with all invitations at once, and their settings. */
@Component({
  selector: 'kiv-org-admin-invite-lib-basic-view',
  imports: [
    CardFrameComponent,
    DownloadButtonComponent,
    HelpCardComponent,
    ImportButtonComponent,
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
  private readonly ask = mailQuestion();
  private readonly notices = inject(ConfirmationDialogService);
  /**
   * Made in a field initialiser because it injects services. The function it returns needs no
   * injection context and can be called from handlers later.
   */
  private readonly changeConfig = inviteConfigChange();
  private readonly downloads = inject(OrgCsvFileDownloadService);
  private readonly menu = inject(ConsoleMenuViewModel);
  private readonly dialogs = inject(DialogService);
  private readonly orgId = adminOrgId();
  private readonly event = adminEvent();

  protected readonly policyCard = invitationPolicyCard;
  protected readonly uploads = inject(InviteCsvUploadService);
  /**
   * Shows `queueAwaited` until the first status arrives, so the template has a view to draw from
   * the start.
   */
  protected readonly queue = toSignal(this.invites.inviteQueueStatus(this.orgId).pipe(map(queueView)), { initialValue: queueAwaited });

  /** Before the question whether all are to get an e-mail. */
  protected readonly isCounting = signal(false);

  /**
   * Models that are absent or not normal are filtered out. The signal therefore keeps the last
   * good settings during a reload or a failure instead of falling back to undefined.
   */
  private readonly config = toSignal(
    inject(InviteConfigService)
      .inviteConfigModel(this.orgId, true)
      .pipe(filter((it) => !!it?.isNormal())),
  );
  /** Undefined until the settings are there. */
  protected readonly isAutomatic = computed(() => {
    const config = this.config();
    // While `config` is undefined, `&&` passes that on, so "not known yet" stays distinct from
    // false.
    return config && config.sendPolicy === InviteSendPolicy.AUTOMATIC;
  });

  private readonly consoleMenu = toSignal(this.menu.view);
  /** Where the texts of the e-mails are edited. The first page of an area stands for it in the menu. */
  protected readonly emailPage = computed((): OrgAdminMenuItem | undefined => {
    // An area is recognised by its `event`, and before the menu has loaded no area is found.
    const hasArea = (page: OrgAdminMenuItem) => this.consoleMenu()?.areas.some(({ event }) => event === page);
    // The page looked for and the page opened differ here: the area is listed under its first
    // page, but the texts are on another one. If both areas exist, this one wins.
    if (hasArea('EMAIL_CAMPAIGNS_LIST')) return 'EMAIL_CAMPAIGNS_LEGACY';
    return hasArea('EMAIL_CONFIGURATIONS_EMAILS') ? 'EMAIL_CONFIGURATIONS_EMAILS' : undefined;
  });

  protected readonly downloadInvitations = () => this.downloads.downloadOrgInviteCsv(this.orgId, undefined, SpreadsheetFormat.XLSX);
  protected readonly downloadParticipants = () => this.downloads.downloadOrgParticipantCsv(this.orgId, SpreadsheetFormat.XLSX);

  protected invite(): void {
    // The event may not have loaded yet, and then a press does nothing.
    const event = this.event();
    if (event) this.dialogs.open(InvitationDialogComponent, { ...shortFormDialog, autoFocus: 'first-tabbable', data: { event } });
  }

  protected async sendAll(): Promise<void> {
    const count = await this.count([OrgInviteStatus.NOT_SEND]);
    // Only a count of exactly 0 ends here. An undefined count still leads to the question, because
    // not knowing the number is no reason to refuse sending.
    if (count === 0) return this.say($localize`:@@org_admin.invite.nobody_to_invite:No invitation is waiting to be sent.`);
    this.ask(
      $localize`:@@org_admin.invite.send_all.text:You are about to send all unsent invitations${inBrackets(count)}:count:. Continue?`,
      () => this.invites.send(this.orgId),
    );
  }

  protected async remindAll(): Promise<void> {
    // Works like `sendAll`, but counts the statuses in `toRemind` and ends in a reminder request.
    // The count serves the question only: the request itself carries just the event's id.
    const count = await this.count(toRemind);
    if (count === 0) return this.say(nobodyToRemind);
    this.ask(
      $localize`:@@org_admin.invite.remind_all.text:You are about to send reminders to all previously sent invites${inBrackets(count)}:count:. Continue?`,
      () => this.invites.remind(this.orgId),
    );
  }

  /**
   * Takes the first value of the stream and leaves it, so later changes do not alter a question
   * that is already open. `isCounting` covers exactly the time of waiting.
   */
  private async count(statuses: readonly OrgInviteStatus[]): Promise<number | undefined> {
    this.isCounting.set(true);
    const count = await firstValueFrom(this.invites.count(this.orgId, statuses));
    this.isCounting.set(false);
    return count;
  }

  private say(text: string): void {
    // There is nothing to decide, so the cancel button is hidden and the result of the dialog is
    // dropped.
    void this.notices.open({ text, hideCancel: true });
  }

  /** The switch goes back if the organiser or the backend refuses. */
  protected async switchAutomation(toggle: { checked: boolean }): Promise<void> {
    // The toggle has already flipped when this runs, so flipping it again undoes the press: on,
    // pressed to off during the count, becomes on again. Without this, two questions could be
    // opened for one switch.
    if (this.isCounting()) return void (toggle.checked = !toggle.checked); // a second press
    const policy = toggle.checked ? InviteSendPolicy.AUTOMATIC : InviteSendPolicy.MANUAL;
    const change = { inviteSendPolicy: InviteSendPolicy.toJson(policy) };
    // `automationWarning` counts by itself when the policy is AUTOMATIC, so the flag is set here
    // and not through `count`. For MANUAL it answers without a request.
    this.isCounting.set(true);
    const warning = await automationWarning(this.invites, this.orgId, policy);
    this.isCounting.set(false);
    // The toggle is set from the stored settings, not from what was pressed. If sending was manual
    // and the organiser declines, `isAutomatic` is still false and the toggle returns to off. `!!`
    // makes unknown settings count as off.
    this.ask(warning, () => this.changeConfig(this.orgId, change)).subscribe(() => (toggle.checked = !!this.isAutomatic()));
  }

  protected openEmails(): void {
    const page = this.emailPage();
    if (page) void this.menu.handle(page);
  }
}
