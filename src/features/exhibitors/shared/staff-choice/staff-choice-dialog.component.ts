import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import type { StaffItemView } from '@features/participants/shared/contact/staff-item';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { PersonComponent } from '@ui-kit/people/person.component';

/** Lets the user choose whom of an exhibitor's staff to meet. Closes with the `StaffItemView` of that person. */
@Component({
  selector: 'mv-staff-choice-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, MatDialogContent, MatDialogTitle, PersonComponent],
  template: `
    <h2 mat-dialog-title i18n="@@vendor_detail_lib.staff_choice.title">Select a staff member</h2>
    <mat-dialog-content>
      @for (member of staff; track member.profileId) {
        <button type="button" (click)="dialog.close(member)"><mv-person [person]="member.person" /></button>
      }
    </mat-dialog-content>
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
  styles: `
    @use '../../../../ui-kit/people/person-row';

    // The photos are as wide as the title.
    button {
      @include person-row.button;
      width: calc(100% + 2 * var(--mv-2));
      margin-inline: calc(-1 * var(--mv-2));
    }
  `,
})
export class StaffChoiceDialogComponent {
  protected readonly dialog = inject<MatDialogRef<unknown, StaffItemView>>(MatDialogRef);
  protected readonly staff = inject<readonly StaffItemView[]>(MAT_DIALOG_DATA);
}
