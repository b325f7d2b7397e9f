import { Injectable } from '@angular/core';
import type { EmailSectionTemplateKind } from '@repositories/email-template/email-section';

/** Lets the user choose the layout of a new section. */
@Injectable({ providedIn: 'root' })
export class AddNewSectionDialogService {
  /** Undefined when the user has chosen none. */
  open(): Promise<EmailSectionTemplateKind | undefined> {
    return Promise.resolve(undefined);
  }
}
