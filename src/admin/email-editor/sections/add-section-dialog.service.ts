import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import type { EmailSectionTemplateKind } from '@repositories/email-template/email-section';
import { firstValueFrom } from 'rxjs';
import { AddNewSectionDialogComponent } from './add-section-dialog.component';

/** Lets the user choose the layout of a new section. */
@Injectable({ providedIn: 'root' })
export class AddNewSectionDialogService {
  private readonly dialogs = inject(MatDialog);

  /** Undefined when the user has chosen none. It lies over the preview, and leaves the form in view. */
  open(): Promise<EmailSectionTemplateKind | undefined> {
    const dialog = this.dialogs.open<AddNewSectionDialogComponent, void, EmailSectionTemplateKind>(AddNewSectionDialogComponent, {
      width: 'max(41vw, min(420px, 88vw))',
      maxWidth: '88vw',
      height: '80vh',
      maxHeight: '768px',
      position: { right: '6vw', bottom: '6vw' },
      backdropClass: 'cdk-overlay-transparent-backdrop',
      panelClass: 'mv-console',
    });
    return firstValueFrom(dialog.afterClosed());
  }
}
