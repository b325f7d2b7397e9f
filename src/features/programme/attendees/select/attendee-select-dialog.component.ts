import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { type AttendeeChoice, attendeeChoiceTitle } from './attendee-choice';
import { AttendeeSelectComponent } from './attendee-select.component';

@Component({
  selector: 'kiv-lecture-participant-lib-attendee-select-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AttendeeSelectComponent, CloseDialogButtonComponent, MatDialogTitle],
  template: `
    <h2 mat-dialog-title>{{ title }}</h2>
    <kiv-lecture-participant-lib-attendee-select [choice]="choice" (applied)="dialog.close()" />
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
  styles: `
    :host {
      --attendee-select-side: 28px;
    }
  `,
})
export class AttendeeSelectDialogComponent {
  protected readonly dialog = inject(MatDialogRef);
  protected readonly choice = inject<AttendeeChoice>(MAT_DIALOG_DATA);
  protected readonly title = attendeeChoiceTitle(this.choice);
}
