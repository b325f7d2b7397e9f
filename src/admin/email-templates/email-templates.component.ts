/*
 * Lists the e-mail templates of one event or one agency, and lets the user add, edit, delete and,
 * for events, send them. Whether there is an agency id decides between the two when the component
 * is created. Sending goes in steps: `send` reads the newest state of the template and finds out
 * who would get it, then one of three dialogs opens. Only the submit button of the one from `ask`
 * leads to `sendNow`, which stores the sections first if their colour is out of date. `asked` is
 * set during the reading and keeps a second one from starting.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ConfigService } from '@core/config/config.service';
import { OrgEmailId } from '@core/ids/org-ids';
import { numberText } from '@core/locale/number-text';
import type { Mutation } from '@core/store/mutation';
import { ClockService } from '@core/time/clock.service';
import {
  type EmailDomain,
  type EmailTemplateId,
  type EmailTemplateModel,
  EmailTemplateService,
  type OrgEmailSource,
} from '@repositories/email-template/email-template.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { concatMap, first, map, type Observable, of, switchMap, takeLast, tap } from 'rxjs';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { type Recipients, RecipientsService } from '../announcements/recipients.service';
import { CardFrameComponent } from '../card/card-frame.component';
import { DeleteButtonComponent } from '../card/delete-button.component';
import { refusedChange } from '../card/refused-change';
import { EmailEditorDialogComponent } from '../email-editor/email-editor-dialog.component';
import type { EmailEditorParams } from '../email-editor/email-editor.view-model';
import { withColor } from '../email-editor/sections/new-email-section';
import { adminAgency, adminAgencyId } from '../frame/admin-agency';
import { adminEvent } from '../frame/admin-event';
import { adminOrgId } from '../frame/admin-org-id';
import { adminOwner } from '../frame/admin-owner';
import { AdminTableComponent, TableCellDirective } from '../table/admin-table.component';
import { inMemory } from '../table/table-rows';
import { emailTemplatesTable } from './email-templates.table';
import { whyUnfinished } from './unfinished-email';

const unreadable = $localize`:@@org_admin.email_editor_lib.editor.failed:The template could not be loaded.`;

/** The e-mails that an event or an agency has designed. Events also send them. */
@Component({
  selector: 'kiv-email-template-grid-lib-email-template-grid-editor',
  imports: [AdminTableComponent, CardFrameComponent, DeleteButtonComponent, MatButton, MatIcon, MatIconButton, TableCellDirective],
  templateUrl: './email-templates.component.html',
  styles: `
    p {
      max-width: 62ch;
      margin: 20px;
    }

    .error {
      width: 18px;
      height: 18px;
      vertical-align: text-bottom;
      color: var(--mv-error);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailTemplatesComponent {
  private readonly templates = inject(EmailTemplateService);
  private readonly dialogs = inject(DialogService);
  private readonly questions = inject(GenericDialogService);
  private readonly deletion = inject(DeletionService);
  private readonly toasts = inject(ToastService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly recipients = inject(RecipientsService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly owner = adminOwner();
  private readonly clocks = inject(ClockService);
  /** The event whose branding the e-mails have. */
  private readonly orgId = adminOrgId() || undefined;
  private readonly agencyId = adminAgencyId();
  /**
   * An agency id wins over an event id. The event is then still passed to the editor as `orgId`,
   * but the templates are those of the agency.
   */
  private readonly domain: EmailDomain = this.agencyId ? { agencyId: this.agencyId } : { orgId: adminOrgId() };

  protected readonly isOfEvent = !this.agencyId;
  protected readonly supportEmail = inject(ConfigService).supportEmail;
  /**
   * Only the owner in use is looked up. The other signal stays undefined, so that code such as
   * `admins` can read both without asking which case it is.
   */
  private readonly event = this.isOfEvent ? adminEvent() : signal(undefined);
  private readonly agency = this.agencyId ? adminAgency() : signal(undefined);
  /** Who can edit the templates. */
  private readonly admins = computed(() => (this.agency() ?? this.event())?.admins ?? []);
  /** The template that the user wants to send, while it is read. */
  protected readonly asked = signal<EmailTemplateModel | undefined>(undefined);
  /**
   * Undefined until the owner is known, because the columns need its clock to write times. `rows`
   * waits for the table in the same way.
   */
  protected readonly table = computed(() => {
    const owner = this.owner();
    return owner && emailTemplatesTable(this.clocks.of(owner), this.isOfEvent);
  });
  /**
   * Depends on the table, so a new owner value can lead to a new call of `list`. List and retry
   * must get the same domain, or a retry would not concern the list that failed.
   */
  protected readonly rows = computed(() => {
    const table = this.table();
    return table && inMemory(this.templates.list(this.domain), table, () => this.templates.retryList(this.domain));
  });

  protected sendLabel({ name }: EmailTemplateModel): string {
    return $localize`:@@agency_admin.email_template_grid_lib.send:Send ${name}:name:`;
  }

  protected add(): void {
    this.open();
  }

  protected edit(template: EmailTemplateModel): void {
    this.open(template.getId());
  }

  /**
   * Without an id the editor gets none to load, which is how `add` differs from `edit`.
   */
  private open(id?: EmailTemplateId): void {
    const data: EmailEditorParams = { domain: this.domain, id, orgId: this.orgId };
    this.dialogs.open(EmailEditorDialogComponent, { ...longFormDialog, size: 'window', isModal: true, data });
  }

  protected send(template: EmailTemplateModel): void {
    const id = template.getId();
    // Templates of an agency have another kind of id and stop here. So does a second click while
    // the first template is still being read.
    if (!(id instanceof OrgEmailId) || this.asked()) return;
    // The row's template may be older than the stored one, so it only marks what was asked for;
    // the steps below work with the e-mail that `newest` returns.
    this.asked.set(template);
    this.templates
      .newest(id)
      .pipe(
        switchMap((email) =>
          email?.isNormal() ? this.consequence(email).pipe(map((consequence) => ({ email, consequence }))) : of(undefined),
        ),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((found) => {
        // Cleared before a dialog opens, so it covers the reading and not the time that the user
        // takes to answer.
        this.asked.set(undefined);
        // Nothing is found if there is no such e-mail or if it is not normal; both cases get the
        // same message.
        if (!found) return void this.errors.showErrorPopup(unreadable);
        // Faults come before recipients: an unfinished e-mail that nobody would get is refused for
        // its fault, and the user can open it from there.
        const fault = whyUnfinished(found.email);
        if (fault) this.refuse(found.email, fault);
        else if (found.consequence.isNobody) this.explain(found.email, found.consequence.text);
        else this.ask(found.email, found.consequence.text);
      });
  }

  /**
   * Opens the editor only for the action 'OPEN'; any other way of closing the dialog leaves things
   * as they are.
   */
  private refuse(email: OrgEmailSource, fault: string): void {
    this.questions
      .open({
        title: this.notYet(email),
        text: fault,
        cancelButton: { label: $localize`:@@cancel:Cancel` },
        submitButton: { label: $localize`:@@org_admin.unfinished_email.open:Open it`, action: 'OPEN' },
      })
      .subscribe((action) => action === 'OPEN' && this.open(email.getId()));
  }

  /** Why there is nothing to send. */
  private explain(email: OrgEmailSource, text: string): void {
    const submitButton = { label: $localize`:@@program_lib.enrollment_confirmation.capacity.ok:OK` };
    this.questions.open({ title: this.notYet(email), text, submitButton });
  }

  private notYet({ name }: OrgEmailSource): string {
    return $localize`:@@org_admin.unfinished_email:“${name}:name:” cannot be sent yet`;
  }

  /** Who gets an e-mail, if it is sent now. */
  private consequence(email: OrgEmailSource): Observable<Recipients> {
    // The description can arrive in several steps. An e-mail that was sent before takes the first
    // one, whereas one that was never sent waits for the last, so its dialog may open later.
    const recipients = this.recipients.describe(email.getId().orgId, email.targetGroup);
    if (email.sentAt) {
      // In the event's time, as in the table, so that the user finds the same time in both places.
      const time = this.clocks.of(this.event()).dateTimeAndZone(email.sentAt);
      const text = $localize`:@@agency_admin.email_template_grid_lib.send.again:This email was already sent, on ${time}:time:. Now it only goes to people who have not had it yet. To correct something for the others, create a new template.`;
      // Their number would count those who do not get it again.
      return recipients.pipe(
        first(),
        map((it) => ({ ...it, text: `${it.text} ${text}` })),
      );
    }
    // If nobody would get the e-mail, the text stays as it is, since `explain` shows it as the
    // reason and a remark about earlier recipients would not fit.
    return recipients.pipe(
      takeLast(1), // with their number
      map(({ text, isNobody }) => ({
        text: isNobody
          ? text
          : $localize`:@@agency_admin.email_template_grid_lib.send.recipients:${text}:recipients: Those who have already had it do not get it again.`,
        isNobody,
      })),
    );
  }

  private ask(email: OrgEmailSource, consequence: string): void {
    this.questions.open({
      title: $localize`:@@agency_admin.email_template_grid_lib.send.title:Send “${email.name}:name:”?`,
      text: consequence,
      cancelButton: { label: $localize`:@@cancel:Cancel` },
      submitButton: {
        label: $localize`:@@agency_admin.email_template_grid_lib.send.submit:Send now`,
        // Works with the e-mail that was read for this dialog, and does not read it again.
        run: () => this.sendNow(email),
        refused: refusedChange,
        unsure: $localize`:@@agency_admin.email_template_grid_lib.send.unsure:We could not confirm whether the emails were sent. The table says when they were, so please check there before you send them again.`,
      },
    });
  }

  /** In the colour that the event's e-mails have now. */
  private sendNow(email: OrgEmailSource): Observable<Mutation> {
    const id = email.getId();
    const sections = withColor(email.sections, this.event()?.branding.primaryColor ?? '');
    // Compares by position, which relies on `withColor` returning the sections in the same order
    // and number.
    const isSame = sections.every(({ mjml }, i) => mjml === email.sections[i]!.mjml);
    // A function, so that the service is not asked to send before an update has succeeded. The
    // toast appears only on success.
    const send = () => this.templates.send(id).pipe(tap(({ status }) => status === 'SUCCESS' && this.sent()));
    // With unchanged colours there is nothing to store, and the e-mail goes out without an update.
    if (isSame) return send();
    // Waits for the final state of the update. If that is not a success, it is handed to the
    // dialog as the result and nothing is sent, so no e-mail leaves with the old colour.
    return this.templates.update(id, { sections }).pipe(
      takeLast(1),
      concatMap((end): Observable<Mutation> => (end.status === 'SUCCESS' ? send() : of(end))),
    );
  }

  protected remove(template: EmailTemplateModel): void {
    // With no admins loaded or just one, the second sentence is left out: the condition gives
    // false, which the filter removes before joining. With four, the text goes on to say that all
    // 4 people lose the template.
    const { length } = this.admins();
    void this.deletion.ask({
      title: $localize`:@@edit_product_lib.delete.title:This action is irreversible`,
      text: [
        $localize`:@@agency_admin.email_template_grid_lib.remove.text:Do you want to delete the template “${template.name}:name:”?`,
        length > 1 &&
          $localize`:@@agency_admin.email_template_grid_lib.remove.shared:All ${numberText(length)}:count: people who work with it here lose it.`,
      ]
        .filter(Boolean)
        .join(' '),
      run: () => this.templates.remove(template.getId()),
      refused: refusedChange,
    });
  }

  private sent(): void {
    void this.toasts.simple(
      $localize`:@@agency_admin.email_template_grid_lib.send.done:Everybody who had not had it yet gets this email now`,
    );
  }
}
