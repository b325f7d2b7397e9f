import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { OrgEmailId } from '@core/ids/org-ids';
import { ClockService } from '@core/time/clock.service';
import {
  type EmailDomain,
  type EmailTemplateId,
  type EmailTemplateModel,
  EmailTemplateService,
} from '@repositories/email-template/email-template.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { tap } from 'rxjs';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { CardFrameComponent } from '../card/card-frame.component';
import { DeleteButtonComponent } from '../card/delete-button.component';
import { refusedChange } from '../card/refused-change';
import { EmailEditorDialogComponent } from '../email-editor/email-editor-dialog.component';
import type { EmailEditorParams } from '../email-editor/email-editor.view-model';
import { adminAgencyId } from '../frame/admin-agency';
import { adminOrgId } from '../frame/admin-org-id';
import { adminOwner } from '../frame/admin-owner';
import { AdminTableComponent, TableCellDirective } from '../table/admin-table.component';
import { inMemory } from '../table/table-rows';
import { emailTemplatesTable } from './email-templates.table';

/** The e-mails that an event or an agency has designed. Events also send them. */
@Component({
  selector: 'kiv-email-template-grid-lib-email-template-grid-editor',
  imports: [AdminTableComponent, CardFrameComponent, DeleteButtonComponent, MatButton, MatIcon, MatIconButton, TableCellDirective],
  templateUrl: './email-templates.component.html',
  styles: `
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
  private readonly owner = adminOwner();
  private readonly clocks = inject(ClockService);
  /** The event whose branding the e-mails have. */
  private readonly orgId = adminOrgId() || undefined;
  private readonly agencyId = adminAgencyId();
  private readonly domain: EmailDomain = this.agencyId ? { agencyId: this.agencyId } : { orgId: adminOrgId() };

  protected readonly isOfEvent = !this.agencyId;
  protected readonly table = computed(() => {
    const owner = this.owner();
    return owner && emailTemplatesTable(this.clocks.of(owner), this.isOfEvent);
  });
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

  private open(id?: EmailTemplateId): void {
    const data: EmailEditorParams = { domain: this.domain, id, orgId: this.orgId };
    this.dialogs.open(EmailEditorDialogComponent, { ...longFormDialog, size: 'window', isModal: true, data });
  }

  protected send(template: EmailTemplateModel): void {
    const id = template.getId();
    if (!(id instanceof OrgEmailId)) return;
    this.questions.open({
      title: $localize`:@@agency_admin.email_template_grid_lib.send.title:Send “${template.name}:name:”?`,
      text: $localize`:@@agency_admin.email_template_grid_lib.send.text:Everybody in the target group gets it now, except those who have already had it.`,
      cancelButton: { label: $localize`:@@cancel:Cancel` },
      submitButton: {
        label: $localize`:@@agency_admin.email_template_grid_lib.send.submit:Send now`,
        run: () => this.templates.send(id).pipe(tap(({ status }) => status === 'SUCCESS' && this.sent())),
        refused: refusedChange,
        unsure: $localize`:@@agency_admin.email_template_grid_lib.send.unsure:It is not certain whether the emails were sent. The table says when they were, so please look there before you send them again.`,
      },
    });
  }

  protected remove(template: EmailTemplateModel): void {
    void this.deletion.ask({
      title: $localize`:@@edit_product_lib.delete.title:This action is irreversible`,
      text: $localize`:@@agency_admin.email_template_grid_lib.remove.text:Do you want to delete the template “${template.name}:name:”?`,
      run: () => this.templates.remove(template.getId()),
      refused: refusedChange,
    });
  }

  private sent(): void {
    void this.toasts.simple($localize`:@@agency_admin.email_template_grid_lib.send.done:The e-mails have been sent`);
  }
}
