/*
 * Gives dialogs one common frame, whatever component and data they are opened with.
 */
import { type ComponentType } from '@angular/cdk/overlay';
import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';

/** Opens a dialog whose content is an `mv-dialog-form`. */
@Injectable({ providedIn: 'root' })
export class ReviewDialogService {
  private readonly dialogs = inject(MatDialog);

  open<D>(component: ComponentType<unknown>, data: D): void {
    // Focus goes to the dialog itself, not to its first field, and going back in the browser
    // history does not close it.
    this.dialogs.open(component, {
      data,
      width: '600px',
      maxWidth: 'calc(100vw - 32px)',
      maxHeight: '90vh',
      panelClass: 'mv-console',
      autoFocus: 'dialog',
      closeOnNavigation: false,
    });
  }
}
