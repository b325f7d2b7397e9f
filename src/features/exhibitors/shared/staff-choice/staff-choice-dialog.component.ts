import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import type { StaffItemView } from '@features/participants/shared/contact/staff-item';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { PersonComponent } from '@ui-kit/people/person.component';

/** Lets the user choose whom of an exhibitor's staff to meet. Closes with the `StaffItemView` of that person. */
@Component({
  selector: 'mv-staff-choice-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, PersonComponent],
  template: `
    <mv-dialog i18n-heading="@@vendor_detail_lib.staff_choice.title" heading="Select a staff member">
      @for (member of staff; track member.profileId) {
        <button type="button" (click)="dialog.close(member)"><mv-person [person]="member.person" /></button>
      }
    </mv-dialog>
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
