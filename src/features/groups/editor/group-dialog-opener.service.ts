import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { contactPickerDialog } from '@features/contacts/shared/picker/contact-picker-dialog';
import type { ScreenDialog } from '@navigation/screens/screen';
import { GroupDialogComponent } from './group-dialog.component';

@Injectable({ providedIn: 'root' })
export class GroupDialogOpenerService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);

  /** Changes the members of a group, or makes a new one. */
  open({ groupId }: { readonly groupId?: string }): void {
    this.dialogs.open(GroupDialogComponent, {
      ...contactPickerDialog,
      data: groupId,
      disableClose: true, // a click outside would lose what was typed
    });
  }
}
