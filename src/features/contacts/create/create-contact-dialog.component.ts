/*
 * Puts the form for a new contact into a dialog, together with the service that opens it. The
 * dialog closes when the form reports an added contact or when the close button is clicked; no
 * result is passed back either way.
 */
import { ChangeDetectionStrategy, Component, inject, Injectable } from '@angular/core';
import { MatDialog, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import type { ScreenDialog } from '@navigation/screens/screen';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { CreateContactComponent } from './create-contact.component';

@Component({
  selector: 'kiv-directory-lib-create-contact-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, CreateContactComponent, MatDialogContent, MatDialogTitle],
  template: `
    <h2 mat-dialog-title i18n="@@directory_lib.contact.new_contact">New Contact</h2>
    <mat-dialog-content>
      <kiv-directory-lib-create-contact (added)="dialog.close()" />
    </mat-dialog-content>
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
})
export class CreateContactDialogComponent {
  protected readonly dialog = inject(MatDialogRef);
}

@Injectable({ providedIn: 'root' })
export class CreateContactDialogService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);

  /**
   * `disableClose` blocks the Escape key as well, so the dialog has to keep a close button of its
   * own for those who do not add a contact.
   */
  open(): void {
    // A click beside the dialog must not lose what was typed.
    this.dialogs.open(CreateContactDialogComponent, { width: '50vw', maxWidth: '500px', maxHeight: '90vh', disableClose: true });
  }
}
