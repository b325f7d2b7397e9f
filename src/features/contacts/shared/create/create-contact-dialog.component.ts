import { ChangeDetectionStrategy, Component, inject, Injectable } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialog, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { ScreenDialog } from '@navigation/screens/screen';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import type { Observable } from 'rxjs';
import { CreateContactComponent } from './create-contact.component';

@Component({
  selector: 'kiv-directory-lib-create-contact-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, CreateContactComponent, MatDialogContent, MatDialogTitle],
  template: `
    <h2 mat-dialog-title i18n="@@directory_lib.contact.new_contact">New Contact</h2>
    <mat-dialog-content>
      <kiv-directory-lib-create-contact [email]="data.email" (added)="dialog.close($event)" />
    </mat-dialog-content>
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
})
export class CreateContactDialogComponent {
  protected readonly dialog = inject<MatDialogRef<CreateContactDialogComponent, string>>(MatDialogRef);
  protected readonly data = inject<{ readonly email: string }>(MAT_DIALOG_DATA);
}

@Injectable({ providedIn: 'root' })
export class CreateContactDialogService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);
  private readonly device = inject(DeviceDetectService);

  /** Emits the id of the new contact's account, unless the user closes the dialog. */
  open({ email = '' }: Readonly<Record<string, string>> = {}): Observable<string | undefined> {
    const size = this.device.isPhone ? { width: '100vw', maxWidth: 'calc(100vw - 32px)' } : { width: '50vw', maxWidth: '500px' };
    // A click beside the dialog must not lose what was typed.
    return this.dialogs
      .open(CreateContactDialogComponent, { ...size, maxHeight: '90vh', disableClose: true, data: { email } })
      .afterClosed();
  }
}
