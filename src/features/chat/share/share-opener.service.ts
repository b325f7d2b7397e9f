import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { contactPickerDialog } from '@features/contacts/shared/picker/contact-picker-dialog';
import type { ScreenDialog } from '@navigation/screens/screen';
import type { RouteParams } from '@navigation/states/route-state';
import { ShareDialogComponent } from './share-dialog.component';

@Injectable({ providedIn: 'root' })
export class ShareOpenerService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);

  open(data: RouteParams): void {
    this.dialogs.open(ShareDialogComponent, { ...contactPickerDialog, data });
  }
}
