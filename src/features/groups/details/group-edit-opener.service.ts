/*
 * Opens the group form as a Material dialog on top of the current screen.
 */
import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import type { ScreenDialog } from '@navigation/screens/screen';
import { GroupEditDialogComponent } from './group-edit-dialog.component';

@Injectable({ providedIn: 'root' })
export class GroupEditOpenerService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);

  /**
   * The width follows the window up to a limit: 720px in a window of 900px, but 800px in one of
   * 1200px.
   */
  open({ groupId }: { readonly groupId?: string }): void {
    this.dialogs.open(GroupEditDialogComponent, {
      data: groupId,
      width: '80%',
      maxWidth: '800px',
      disableClose: true, // a click outside would lose what was typed
    });
  }
}
