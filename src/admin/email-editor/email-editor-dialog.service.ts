import { Injectable } from '@angular/core';
import type { EmailDomain, EmailTemplateId } from '@repositories/email-template/email-template.service';

/** Opens the editor of an e-mail template. `orgId` names the event whose branding the e-mail has. */
@Injectable({ providedIn: 'root' })
export class EmailEditorLibDialogService {
  create(_domain: EmailDomain, _orgId?: string): void {
    // Opens the editor, which is being built.
  }

  update(_id: EmailTemplateId, _orgId?: string): void {
    // Opens the editor, which is being built.
  }
}
