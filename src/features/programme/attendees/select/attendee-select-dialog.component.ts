/*
 * Wraps the attendee selection in a dialog, with a heading that depends on whether on-site or
 * virtual attendees are chosen. It closes itself once the selection reports that all changes are
 * saved.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { type AttendeeChoice, attendeeChoiceTitle } from './attendee-choice';
import { AttendeeSelectComponent } from './attendee-select.component';

@Component({
  selector: 'kiv-lecture-participant-lib-attendee-select-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AttendeeSelectComponent, DialogComponent],
  template: `
    <mv-dialog [heading]="title">
      <kiv-lecture-participant-lib-attendee-select [choice]="choice" (applied)="dialog.close()" />
    </mv-dialog>
  `,
  styles: `
    kiv-lecture-participant-lib-attendee-select {
      --attendee-select-side: 28px;
      height: clamp(280px, 100dvh - 140px, 620px);
      margin: 0 -28px -16px;
    }
  `,
})
export class AttendeeSelectDialogComponent {
  protected readonly dialog = inject(MatDialogRef);
  /**
   * The choice that was passed as data when the dialog was opened; without it the title cannot be
   * made.
   */
  protected readonly choice = inject<AttendeeChoice>(MAT_DIALOG_DATA);
  /**
   * Reads the choice, so it must stay below that field.
   */
  protected readonly title = attendeeChoiceTitle(this.choice);
}
