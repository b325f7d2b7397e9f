/*
 * Lets an organiser edit when an event opens, and which groups get in earlier, as one form
 * control. The signal `value` holds the times, and an inner form holds what the fields show.
 * `writeValue` fills both without events; a change by the user runs the other way, from the form
 * through `read` into `value`, and then to the outer form. Errors, the clock and the warning about
 * the event's end are computed from `value`, so it has to be set before they are read.
 */
import { ChangeDetectionStrategy, Component, computed, forwardRef, inject, input, signal } from '@angular/core';
import {
  type AbstractControl,
  FormArray,
  FormControl,
  FormGroup,
  NG_VALIDATORS,
  NG_VALUE_ACCESSOR,
  ReactiveFormsModule,
  type ValidationErrors,
  type Validator,
} from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatSelectModule } from '@angular/material/select';
import { ClockService } from '@core/time/clock.service';
import { Day } from '@core/time/day.api';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { StaysInPlaceDirective } from '@ui-kit/layout/stays-in-place.directive';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { dayTimeControls, DayTimeFieldsComponent } from '@ui-kit/period-select/day-time-fields.component';
import { dayIn, type FieldDate, fieldDate, fieldOf, instantIn } from '@ui-kit/period-select/field-date';
import { isSameMinute } from 'date-fns';
import { DeleteButtonComponent } from '../card/delete-button.component';
import { categoryChoices, ticketChoices } from '../card/event-choices';
import { NoTicketsComponent } from '../card/no-tickets.component';
import type { EventSource } from '../frame/console-page';
import { type AccessTimes, afterEnd, checkAccessTimes, type EarlyAccess, isAfterEnd, isSameTimes } from './access-times';

/**
 * For changes that do not come from the user: without an event, the subscription in the
 * constructor does not run and reports nothing to the outer form.
 */
const silently = { emitEvent: false };

/** A form control for the `AccessTimes` of an event. */
@Component({
  selector: 'kiv-org-admin-config-lib-access-times-grid',
  imports: [
    DayTimeFieldsComponent,
    DeleteButtonComponent,
    FormFieldModule,
    MatButton,
    MatIcon,
    MatSelectModule,
    NoTicketsComponent,
    ReactiveFormsModule,
    StaysInPlaceDirective,
  ],
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => AccessTimesGridComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => AccessTimesGridComponent), multi: true },
  ],
  templateUrl: './access-times-grid.component.html',
  styleUrl: './access-times-grid.component.scss',
  host: { '(focusout)': 'onTouched?.()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccessTimesGridComponent extends ValueAccessor<AccessTimes> implements Validator {
  readonly event = input.required<EventSource>();
  /** By what people can get in early. */
  protected readonly groups = computed(() =>
    [
      { name: 'ticket', label: $localize`:@@ticket_category:Ticket Category`, choices: ticketChoices(this.event()) },
      { name: 'category', label: $localize`:@@participant_category:Participant category`, choices: categoryChoices(this.event()) },
    ].filter(({ choices }) => choices.length),
  );

  private readonly clocks = inject(ClockService);

  /**
   * Also keeps the time zone, for which the form has no field; `read` copies it from here.
   */
  protected readonly value = signal<AccessTimes>({ general: undefined, early: [], zone: '' });
  protected readonly clock = computed(() => this.clocks.of({ timezone: this.value().zone }));
  protected readonly errors = computed(() => checkAccessTimes(this.value()));
  protected readonly afterEnd = afterEnd;
  protected readonly isAfterEnd = computed(() => isAfterEnd(this.value(), this.event()));
  /** By the event's clock. */
  protected readonly generalDay = computed(() => this.onClock(this.value().general));

  /** The days and times that the user sees are those of the event's clock, whatever the device's time zone is. */
  protected readonly form = new FormGroup({
    general: new FormGroup({ date: new FormControl<FieldDate | null>(null), time: new FormControl<FieldDate | null>(null, timeOfDate) }),
    early: new FormArray<ReturnType<typeof earlyControls>>([]),
  });

  constructor() {
    super();
    // Runs after a change in any field, and after `add` and `remove`.
    this.form.valueChanges.subscribe(() => {
      // Whether a time is required depends on the date beside it, and Angular does not validate a
      // sibling again by itself. With an event, this would call the subscription without end.
      this.form.controls.general.controls.time.updateValueAndValidity(silently);
      const before = this.value();
      this.value.set(this.read());
      // Times are the same if they would be sent the same. A new row without a day is not sent, so
      // it leaves the outer value alone, but it is an error, and the validator has to run again.
      if (isSameTimes(before, this.value())) this.onValidatorChange?.();
      else this.onChange?.(this.value());
    });
  }

  /**
   * Null, which Angular may write before there is a value, leaves everything as it is.
   */
  writeValue(value: AccessTimes | null): void {
    if (!value) return;
    // Comes first, because `onClock` below takes the time zone from `value`.
    this.value.set(value);
    const general = this.onClock(value.general);
    // Without an opening, the date stays empty and the time is preset, so that choosing a date is
    // enough.
    this.form.controls.general.setValue({ date: general, time: general ?? morning() }, silently);
    this.form.controls.early.clear(silently);
    for (const entry of value.early) this.form.controls.early.push(earlyControls(entry), silently);
  }

  override setDisabledState(isDisabled: boolean): void {
    if (isDisabled) this.form.disable(silently);
    else this.form.enable(silently);
  }

  /**
   * Judges `value` and not the control it is given, so `value` must be up to date before
   * `onChange` is called. The second part catches what only the fields know, such as a date
   * without a time.
   */
  validate() {
    return checkAccessTimes(this.value()) ?? (this.form.invalid ? { invalid: true } : null);
  }

  /**
   * Suggests the day before the opening, since early access has to begin before it. If the event
   * opens on 5 May at 0:00, 5 May would be too late, and 4 May is right. The row stays invalid
   * until a ticket or category is chosen.
   */
  protected add(): void {
    const general = this.generalDay();
    const day = general ? dayIn(general).previousDay() : undefined;
    this.form.controls.early.push(earlyControls({ day, ticket: '', category: '' }));
  }

  protected remove(index: number): void {
    this.form.controls.early.removeAt(index);
  }

  /**
   * Raw values include those of disabled fields. If the opening was at 10:00:30 and the fields
   * still say 10:00, the old instant is kept, and an edit elsewhere does not move it. Of an early
   * entry, only the day counts, not its time.
   */
  private read(): AccessTimes {
    const { general, early } = this.form.getRawValue();
    const { date, time } = general;
    const { general: before, zone } = this.value();
    const entered = instantIn(date, time, this.clock());
    return {
      general: before && entered && isSameMinute(before, entered) ? before : entered, // the fields have no seconds
      early: early.map(({ ticket, category, day: { date } }) => ({ ticket, category, day: date ? dayIn(date) : undefined })),
      zone,
    };
  }

  private onClock(instant: Date | undefined): FieldDate | null {
    return instant ? fieldDate(instant, this.clock()) : null;
  }
}

/** Without a day, the event is open from the beginning, and no time is needed. */
function timeOfDate({ value, parent }: AbstractControl): ValidationErrors | null {
  // There is no parent yet when the control is created and validated for the first time.
  return parent?.value.date && !value ? { required: true } : null;
}

/**
 * Today at 9:00, as minutes since midnight: 9 * 60 = 540.
 */
function morning(): FieldDate {
  return fieldOf(Day.today(), 9 * 60);
}

/**
 * The controls start with a date, which is replaced at once by that of the entry, or by null if it
 * has no day. Ticket and category are never null, as `EarlyAccess` wants strings.
 */
function earlyControls({ day, ticket, category }: EarlyAccess) {
  const controls = dayTimeControls(morning());
  controls.controls.date.setValue(day ? fieldOf(day) : null);
  return new FormGroup({
    ticket: new FormControl(ticket, { nonNullable: true }),
    category: new FormControl(category, { nonNullable: true }),
    day: controls,
  });
}
