import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { ChatId } from '@core/ids/chat-id';
import type { Period } from '@core/time/period.api';
import { UserAction } from '@core/view-model/user-action';
import { ChatSendService } from '@repositories/chat/chat-send.service';
import { EventService } from '@repositories/event/event.service';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { OwnDayComponent } from '../own-day/own-day.component';
import { meetingRefusal } from '../shared/meeting-people';
import { PeriodTextService } from './period-text.service';

export interface TimeChoice {
  readonly eventId: string;
  readonly name: string;
  readonly period: Period;
  readonly isPollOpen: boolean;
}

/** Ends a vote with one of its times, and tells the participants something about it if the organiser wants. */
@Component({
  selector: 'mv-choose-time-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CdkTextareaAutosize, DialogComponent, FormFieldModule, OwnDayComponent, ReactiveFormsModule],
  template: `
    <mv-dialog
      heading="Choose this time?"
      i18n-heading="@@agenda_lib.detail.poll.schedule.title"
      submitLabel="Choose time"
      i18n-submitLabel="@@agenda_lib.detail.poll.schedule"
      [action]="choosing()"
      (submitted)="choose()"
    >
      <form (submit)="$event.preventDefault()">
        <p>
          <b>{{ text.times }}</b> | {{ text.date }}
        </p>
        <kiv-calendar-availability-day [isFolded]="true" [period]="choice.period" [name]="choice.name" [eventId]="choice.eventId" />
        @if (choice.isPollOpen) {
          <p i18n="@@agenda_lib.detail.poll.schedule.text">This closes the poll and tells all participants the time.</p>
        } @else {
          <p i18n="@@agenda_lib.event_edit.announced">Participants are notified automatically.</p>
        }
        <mat-form-field>
          <mat-label i18n="@@agenda_lib.detail.poll.schedule.message">Message to all participants</mat-label>
          <textarea matInput cdkTextareaAutosize cdkAutosizeMinRows="2" cdkAutosizeMaxRows="6" [formControl]="message"></textarea>
        </mat-form-field>
      </form>
    </mv-dialog>
  `,
  styles: `
    form {
      display: grid;
      gap: var(--mv-3);
      color: var(--mv-muted);
      font: var(--mv-body-s);
    }

    b {
      color: var(--mv-ink);
      font: var(--mv-label);
    }
  `,
})
export class ChooseTimeDialogComponent {
  private readonly events = inject(EventService);
  private readonly sending = inject(ChatSendService);
  private readonly dialog = inject(MatDialogRef);
  private readonly selecting = new UserAction();

  protected readonly choice = inject<TimeChoice>(MAT_DIALOG_DATA);
  protected readonly text = inject(PeriodTextService).of(this.choice.period);
  protected readonly message = new FormControl('', { nonNullable: true });
  protected readonly choosing = toSignal(this.selecting.state, { requireSync: true });

  protected choose(): void {
    const { eventId, period } = this.choice;
    this.selecting.run(() => this.events.selectPeriod(eventId, period), {
      done: () => {
        this.sending.sendText(ChatId.fromEventId(eventId), this.message.value);
        this.dialog.close();
      },
      refused: meetingRefusal,
    });
  }
}
