import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { contactPickerDialog } from '@features/contacts/shared/picker/contact-picker-dialog';
import type { ScreenDialog } from '@navigation/screens/screen';
import { CreateChatDialogComponent } from './create-chat-dialog.component';

@Injectable({ providedIn: 'root' })
export class CreateChatOpenerService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);

  open(): void {
    this.dialogs.open(CreateChatDialogComponent, contactPickerDialog);
  }
}
