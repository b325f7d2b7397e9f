/*
 * Puts the group form into a dialog frame that owns the save button. The frame reads from the form
 * whether saving is possible and how it is going, and calls its submit when pressed.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { GroupEditComponent } from './group-edit.component';

@Component({
  selector: 'kiv-inbox-lib-group-edit-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, GroupEditComponent],
  template: `
    <mv-dialog
      heading="Group name & description"
      i18n-heading="@@chat_lib.group_details.edit_form.header"
      submitLabel="Save"
      i18n-submitLabel="@@save"
      [canSubmit]="form.canSubmit()"
      [action]="form.view()"
      (submitted)="form.submit()"
    >
      <kiv-inbox-lib-group-edit #form [groupId]="groupId" (saved)="dialog.close()" />
    </mv-dialog>
  `,
})
export class GroupEditDialogComponent {
  /**
   * Closed by the form's saved output and not by the press of the button, so the dialog stays open
   * while saving.
   */
  protected readonly dialog = inject(MatDialogRef);
  protected readonly groupId = inject<{ readonly groupId: string }>(MAT_DIALOG_DATA).groupId;
}
