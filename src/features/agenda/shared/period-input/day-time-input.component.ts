import {
  type AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  forwardRef,
  inject,
  Injector,
  input,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NG_VALIDATORS, NG_VALUE_ACCESSOR, type ValidationErrors, type Validator } from '@angular/forms';
import { ClockService } from '@core/time/clock.service';
import { roundDown } from '@core/time/rounding';
import { ValueAccessor, whenTouched } from '@ui-kit/controls/value-accessor';
import { dayTimeControls, DayTimeFieldsComponent } from '@ui-kit/period-select/day-time-fields.component';
import { fieldDate, instantIn } from '@ui-kit/period-select/field-date';

/**
 * A control for the deadline of a vote. Its value is a `Date`. It shows its errors itself: `required`, `tooEarly` and `tooLate`.
 *
 * ```html
 * <kiv-create-event-lib-day-time-input [formControl]="dueDate" [minDate]="earliestMoment(now)" [maxDate]="latestDueDate(options, now)" />
 * ```
 */
@Component({
  selector: 'kiv-create-event-lib-day-time-input',
  imports: [DayTimeFieldsComponent],
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => DayTimeInputComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => DayTimeInputComponent), multi: true },
  ],
  template: `
    <mv-day-time-fields
      label="Day"
      i18n-label="@@create_event_lib.day_time_input.day"
      timeLabel="Time"
      i18n-timeLabel="@@create_event_lib.day_time_input.time"
      [controls]="form.controls"
      [firstDay]="fieldOf(minDate())"
      [lastDay]="fieldOf(maxDate())"
      [clock]="clock"
      (focusout)="onTouched?.()"
    />
    @if (error() === 'tooEarly') {
      <p class="mv-error-note" i18n="@@create_event_lib.due_date.too_early">The poll deadline must be at least 5 minutes away.</p>
    } @else if (error() === 'tooLate') {
      <p class="mv-error-note" i18n="@@create_event_lib.due_date.too_late">The time poll deadline must come before the last option.</p>
    }
  `,
  styles: `
    :host {
      display: block;
    }

    .mv-error-note {
      margin: var(--mv-3) 0 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DayTimeInputComponent extends ValueAccessor<Date | null> implements Validator, AfterViewInit {
  readonly minDate = input<Date>();
  readonly maxDate = input<Date>();

  private readonly injector = inject(Injector);
  protected readonly clock = inject(ClockService).here;

  protected readonly form = dayTimeControls();
  protected readonly fieldOf = (instant?: Date | null) => (instant ? fieldDate(instant, this.clock) : null);
  private readonly value = signal<Date | null>(null);
  /** To the minute, as the fields show no seconds. */
  protected readonly error = computed(() => {
    const [value, min, max] = [this.value(), this.minDate(), this.maxDate()];
    if (!value) return 'required';
    if (min && value < roundDown(min, 1)) return 'tooEarly';
    return max && value > max ? 'tooLate' : undefined;
  });

  constructor() {
    super();
    this.form.valueChanges.pipe(takeUntilDestroyed()).subscribe(({ date, time }) => {
      this.value.set(instantIn(date, time, this.clock) ?? null);
      this.onChange?.(this.value());
    });
    effect(() => {
      this.error();
      untracked(() => this.onValidatorChange?.());
    });
  }

  ngAfterViewInit(): void {
    whenTouched(this.injector).subscribe(() => this.form.markAllAsTouched());
  }

  writeValue(value: Date | null): void {
    this.value.set(value);
    const field = this.fieldOf(value);
    this.form.setValue({ date: field, time: field }, { emitEvent: false });
  }

  override setDisabledState(isDisabled: boolean): void {
    if (isDisabled) this.form.disable({ emitEvent: false });
    else this.form.enable({ emitEvent: false });
  }

  validate(): ValidationErrors | null {
    const error = this.error();
    return error ? { [error]: true } : null;
  }
}
