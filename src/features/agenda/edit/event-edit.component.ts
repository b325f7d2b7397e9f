import { ChangeDetectionStrategy, Component, computed, effect, input, output, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { ErrorStateMatcher, ShowOnDirtyErrorStateMatcher } from '@angular/material/core';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { TextLengthComponent } from '@ui-kit/material/text-length.component';
import { merge } from 'rxjs';
import { MAX_EVENT_NAME } from '../shared/event-limits';
import {
  convertPeriodToPeriodInputModel,
  EMPTY_PERIOD_INPUT_MODEL,
  isFullDayInput,
  type PeriodInputModel,
  withFullDay,
} from '../shared/period-input/period-input';
import { PeriodInputComponent } from '../shared/period-input/period-input.component';
import { eventChange } from './event-change';
import type { EventEditEvent, EventEditView } from './event-edit.view-model';

const longestPlace = 30;
const hasText = Validators.pattern(/\S/);

/** The fields for the part of a meeting that is changed. Its buttons are in the frame around it. */
@Component({
  selector: 'kiv-agenda-lib-event-detail-edit',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, LoadErrorComponent, PeriodInputComponent, ReactiveFormsModule, SlideToggleModule, TextLengthComponent],
  // A text that is too long says so while the user types.
  providers: [{ provide: ErrorStateMatcher, useClass: ShowOnDirtyErrorStateMatcher }],
  templateUrl: './event-edit.component.html',
  styleUrl: './event-edit.component.scss',
})
export class EventEditComponent {
  readonly view = input.required<EventEditView>();
  readonly action = output<EventEditEvent>();

  protected readonly longestPlace = longestPlace;
  protected readonly longestName = MAX_EVENT_NAME;
  protected readonly forms = {
    PERIOD: new FormGroup({ period: new FormControl<PeriodInputModel>(EMPTY_PERIOD_INPUT_MODEL, { nonNullable: true }) }),
    PLACE: new FormGroup({ place: text(Validators.required, hasText, Validators.maxLength(longestPlace)) }),
    OTHER: new FormGroup({ name: text(Validators.required, hasText), description: text() }),
    DUE_DATE: new FormGroup({}),
    OPTIONS: new FormGroup({}),
    COUNTER: new FormGroup({}),
  };
  protected readonly form = computed((): FormGroup => this.forms[this.view().mode]);
  private readonly edits = toSignal(merge(...Object.values(this.forms).map(({ events }) => events)), { equal: () => false });

  protected readonly event = computed(() => {
    const { event } = this.view();
    return typeof event === 'string' ? undefined : event;
  });
  protected readonly isFullDay = computed(() => {
    this.edits();
    return isFullDayInput(this.forms.PERIOD.controls.period.value);
  });
  private readonly change = computed(() => {
    this.edits();
    const event = this.event();
    const { PERIOD, PLACE, OTHER } = this.forms;
    const fields = { ...PERIOD.getRawValue(), ...PLACE.getRawValue(), ...OTHER.getRawValue() };
    return event && this.form().valid ? eventChange(this.view().mode, fields, event) : undefined;
  });
  /** For the button of the frame. */
  readonly canSave = computed(() => !!this.change() && !this.view().inProgress);

  constructor() {
    // What the user has not touched follows the meeting, which others may change meanwhile.
    effect(() => {
      const event = this.event();
      if (!event) return;
      const { period, placeAndAddress, name, description } = event;
      untracked(() => {
        if (period) follow(this.forms.PERIOD.controls.period, convertPeriodToPeriodInputModel(period));
        follow(this.forms.PLACE.controls.place, placeAndAddress);
        follow(this.forms.OTHER.controls.name, name);
        follow(this.forms.OTHER.controls.description, description.plain);
      });
    });
  }

  save(): void {
    const change = this.change();
    if (change && this.canSave()) this.action.emit(change);
  }

  protected setFullDay(isFullDay: boolean): void {
    const { period } = this.forms.PERIOD.controls;
    period.setValue(withFullDay(period.value, isFullDay));
    period.markAsDirty();
  }
}

function text(...validators: ReturnType<typeof Validators.pattern>[]): FormControl<string> {
  return new FormControl('', { nonNullable: true, validators });
}

function follow<T>(control: FormControl<T>, value: T): void {
  if (control.pristine) control.setValue(value);
}
