import { inject, Injectable } from '@angular/core';
import { type MatDialogRef, MatDialogState } from '@angular/material/dialog';
import { OrgEmailId } from '@core/ids/org-ids';
import type { EmailDomain, EmailTemplateId } from '@repositories/email-template/email-template.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { longFormDialog } from '@ui-kit/segmented-form/segmented-form.component';
import { EmailEditorDialogComponent } from './email-editor-dialog.component';
import type { EmailEditorParams } from './email-editor.view-model';

/** Opens the editor of an e-mail template. `orgId` names the event whose branding the e-mail has. The result is whether it was saved. */
@Injectable({ providedIn: 'root' })
export class EmailEditorLibDialogService {
  private readonly dialogs = inject(DialogService);
  private editor?: MatDialogRef<unknown, boolean>;

  create(domain: EmailDomain, orgId?: string): MatDialogRef<unknown, boolean> {
    return this.open({ domain, orgId });
  }

  update(id: EmailTemplateId, orgId?: string): MatDialogRef<unknown, boolean> {
    const domain = id instanceof OrgEmailId ? { orgId: id.orgId } : { agencyId: id.agencyId };
    return this.open({ domain, id, orgId });
  }

  /** There is only one editor at a time. */
  private open(data: EmailEditorParams): MatDialogRef<unknown, boolean> {
    if (this.editor?.getState() === MatDialogState.OPEN) this.editor.close();
    return (this.editor = this.dialogs.open(EmailEditorDialogComponent, {
      ...longFormDialog,
      size: 'window',
      isModal: true,
      data,
    }));
  }
}
