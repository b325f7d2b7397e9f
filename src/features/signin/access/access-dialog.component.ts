/*
 * Wraps the access form in a Material dialog. The way in arrives as the dialog's data and goes on
 * to the form as its input, while a click on the close button hands the dialog's reference to
 * `DialogService`.
 */
import { ChangeDetectionStrategy, Component, inject, ViewEncapsulation } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogContent, MatDialogRef } from '@angular/material/dialog';
import type { AccessWay } from '@navigation/signin/access-dialog';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { AccessComponent } from './access.component';

@Component({
  selector: 'kiv-access-dialog',
  imports: [AccessComponent, CloseDialogButtonComponent, MatDialogContent],
  template: `
    <mat-dialog-content><kiv-access [way]="way" /></mat-dialog-content>
    <mv-close-dialog-button (buttonClick)="dialogs.leave(dialog)" />
  `,
  styleUrl: './access-dialog.component.scss',
  encapsulation: ViewEncapsulation.None, // the styles also reach the panel around the component
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccessDialogComponent {
  /**
   * The type argument is not checked at run time, so the caller that opens the dialog has to pass
   * an `AccessWay`.
   */
  protected readonly way = inject<AccessWay>(MAT_DIALOG_DATA);
  protected readonly dialogs = inject(DialogService);
  protected readonly dialog = inject(MatDialogRef);
}
