import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { GroupEditComponent } from './group-edit.component';

@Component({
  selector: 'kiv-inbox-lib-group-edit-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, GroupEditComponent, MatDialogContent, MatDialogTitle],
  template: `
    <h2 mat-dialog-title i18n="@@chat_lib.group_details.edit_form.header">Group name & description</h2>
    <mat-dialog-content>
      <kiv-inbox-lib-group-edit [groupId]="groupId" (saved)="dialog.close()" (canceled)="dialog.close()" />
    </mat-dialog-content>
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
})
export class GroupEditDialogComponent {
  protected readonly dialog = inject(MatDialogRef);
  protected readonly groupId = inject<string>(MAT_DIALOG_DATA);
}
