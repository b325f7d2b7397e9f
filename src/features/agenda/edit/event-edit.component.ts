/*
 * Shows the fields for one part of a meeting and hands the result to its parent. Each new view
 * goes into a record form, whose edits drive the computed limits, the entered time and whether
 * saving is allowed. The form is no signal, so a computed value that depends on it reads `edits`
 * first. The frame around it reads `canSave` and calls `save`, which emits the form's changes
 * through `action`. If the view has a text in place of the event, nothing is loaded into the form
 * and nothing can be saved.
 */
import { ChangeDetectionStrategy, Component, computed, effect, input, output, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { ErrorStateMatcher, ShowOnDirtyErrorStateMatcher } from '@angular/material/core';
import { RecordForm } from '@core/forms/record-form';
import { earliestMoment, isMissed, latestDueDate, LONGEST_CALL } from '@repositories/event/meeting-rules';
import { isVideocall } from '@repositories/organization/event-type';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { TextLengthComponent } from '@ui-kit/material/text-length.component';
import { max, min } from 'date-fns';
import { LONGEST_PLACE, MAX_EVENT_NAME } from '../shared/event-limits';
import { OwnDayComponent } from '../own-day/own-day.component';
import { DayTimeInputComponent } from '../shared/period-input/day-time-input.component';
import {
  convertPeriodInputToPeriodModel,
  convertPeriodToPeriodInputModel,
  isEmptyPeriodInputModel,
  isFullDayInput,
  withFullDay,
} from '../shared/period-input/period-input';
import { PeriodInputComponent } from '../shared/period-input/period-input.component';
import { timeOn } from '../times/meeting-times';
import { TimeListComponent } from '../times/time-list.component';
import { ZoneTimesComponent } from '../zones/zone-times.component';
import { ZonesButtonComponent } from '../zones/zones-button.component';
import { type EditedEvent, type EventChange, meetingFields } from './event-change';
import type { EventEditEvent, EventEditView } from './event-edit.view-model';

/** The fields for the part of a meeting that is changed. Its buttons are in the frame around it. */
@Component({
  selector: 'kiv-agenda-lib-event-detail-edit',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DayTimeInputComponent,
    FormFieldModule,
    LoadErrorComponent,
    OwnDayComponent,
    PeriodInputComponent,
    ReactiveFormsModule,
    SlideToggleModule,
    TextLengthComponent,
    TimeListComponent,
    ZonesButtonComponent,
    ZoneTimesComponent,
  ],
  // A text that is too long says so while the user types.
  providers: [{ provide: ErrorStateMatcher, useClass: ShowOnDirtyErrorStateMatcher }],
  templateUrl: './event-edit.component.html',
  styleUrl: './event-edit.component.scss',
})
export class EventEditComponent {
  readonly view = input.required<EventEditView>();
  readonly action = output<EventEditEvent>();

  protected readonly longestPlace = LONGEST_PLACE;
  protected readonly longestName = MAX_EVENT_NAME;
  protected readonly longestCall = LONGEST_CALL;
  protected readonly form = new RecordForm<EditedEvent, EventChange, typeof meetingFields>(meetingFields);
  protected readonly controls = this.form.group.controls;
  /**
   * Never equal, so every emission makes the computed values run again, also when the emitted
   * value is the same as before.
   */
  private readonly edits = toSignal(this.form.edits, { equal: () => false });

  protected readonly event = computed(() => {
    const { event } = this.view();
    return typeof event === 'string' ? undefined : event;
  });
  /**
   * Needs a loaded event, as do `votedLength`, `bounds` and `setFullDay`: reading it while `event`
   * is undefined throws.
   */
  protected readonly isVideoCall = computed(() => isVideocall(this.event()!.eventType));
  /** The new time of the meeting. Without a period until one is entered. */
  protected readonly time = computed(() => {
    this.edits();
    const { period } = this.form.values;
    return {
      isFullDay: isFullDayInput(period),
      period: isEmptyPeriodInputModel(period) ? undefined : convertPeriodInputToPeriodModel(period),
    };
  });
  /** A meeting for which no time was found lasts as long as was voted on. */
  protected readonly votedLength = computed(() => {
    // Only the first option counts. A meeting that has a period, has no options or starts with an
    // option without times gives undefined.
    const { period, periodCollection } = this.event()!;
    const [option] = periodCollection.periods;
    return !period && option?.isTimed ? option.duration : undefined;
  });
  /** What is stored is no error, however near it is by now. */
  protected readonly bounds = computed(() => {
    this.edits();
    const { now } = this.view();
    const { period, dueDate, periodCollection } = this.event()!;
    // If no latest due date can be given, `now` takes its place, so the window between the two can
    // be empty; `isFixed` says so.
    const [earliest, latest] = [earliestMoment(now), latestDueDate(periodCollection.periods, now) ?? now];
    const isFixed = latest < earliest;
    if (this.form.group.dirty) return { start: earliest, dueDate: earliest, latest, isFixed };
    // Until the first edit the limits are stretched to include the stored values. With an earliest
    // moment of 11:00 and a stored start of 9:00, `start` is 9:00; after an edit it is 11:00.
    // `isFixed` is taken from the limits before they are stretched.
    return { start: min([earliest, period?.start ?? now]), dueDate: min([earliest, dueDate]), latest: max([latest, dueDate]), isFixed };
  });
  /** For the button of the frame. */
  readonly canSave = computed(() => {
    this.edits();
    const { dirty, valid } = this.form.group;
    return dirty && valid && !!this.event() && !this.view().inProgress;
  });

  constructor() {
    effect(() => {
      const event = this.event();
      const { mode, now } = this.view();
      // Untracked, so that only the view triggers this effect, and not signals that `follow` may
      // read.
      if (event) untracked(() => this.form.follow({ event, mode, now }));
    });
  }

  save(): void {
    // Checks again by itself, so a call while a save is running or the form is invalid emits
    // nothing.
    if (this.canSave()) this.action.emit(this.form.changes());
  }

  protected setFullDay(isFullDay: boolean): void {
    const value = withFullDay(this.form.values.period, isFullDay);
    const period = convertPeriodInputToPeriodModel(value);
    const { now } = this.view();
    /** The usual hours, for a day that had none. */
    const isOver = period.isTimed && !this.event()!.period?.isTimed && isMissed(period, now);
    // Hours that are already over today are replaced by what `timeOn` gives for the same start
    // day. A meeting that was stored with times keeps the value as it is.
    this.controls.period.setValue(isOver ? convertPeriodToPeriodInputModel(timeOn(value.startDay, period, now)) : value);
  }
}
