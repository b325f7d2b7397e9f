import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { UserAction } from '@core/view-model/user-action';
import { PeriodBallotService } from '@repositories/ballot/period-ballot.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { meetingRefusal } from './meeting-people';

/** Declines all times of a vote, and says something about it if the user wants. Its data are the meeting's id. */
@Component({
  selector: 'mv-decline-poll-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CdkTextareaAutosize, DialogComponent, FormFieldModule, ReactiveFormsModule],
  template: `
    <mv-dialog
      heading="Decline all proposed times?"
      i18n-heading="@@agenda_lib.detail.poll.decline.title"
      submitLabel="Decline"
      i18n-submitLabel="@@agenda_lib.detail.action.decline"
      [action]="declining()"
      (submitted)="decline()"
    >
      <form (submit)="$event.preventDefault()">
        <mat-form-field>
          <mat-label i18n="@@agenda_lib.detail.poll.decline.message">Personal message (optional)</mat-label>
          <textarea matInput cdkTextareaAutosize cdkAutosizeMinRows="2" cdkAutosizeMaxRows="6" [formControl]="message"></textarea>
        </mat-form-field>
      </form>
    </mv-dialog>
  `,
  styles: `
    mat-form-field {
      width: 100%;
    }
  `,
})
export class DeclinePollDialogComponent {
  private readonly ballots = inject(PeriodBallotService);
  private readonly dialog = inject(MatDialogRef);
  private readonly eventId = inject<string>(MAT_DIALOG_DATA);
  private readonly sending = new UserAction();

  protected readonly message = new FormControl('', { nonNullable: true });
  protected readonly declining = toSignal(this.sending.state, { requireSync: true });

  protected decline(): void {
    this.sending.run(() => this.ballots.reject(this.eventId, this.message.value.trim()), {
      done: () => this.dialog.close(),
      refused: meetingRefusal,
    });
  }
}
