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
  model,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  FormControl,
  NG_VALIDATORS,
  NG_VALUE_ACCESSOR,
  ReactiveFormsModule,
  TouchedChangeEvent,
  type ValidationErrors,
  type Validator,
} from '@angular/forms';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day } from '@core/time/day.api';
import type { Period } from '@core/time/period.api';
import { roundDown } from '@core/time/rounding';
import { ValueAccessor, whenTouched } from '@ui-kit/controls/value-accessor';
import { PeriodSelectComponent } from '@ui-kit/period-select/period-select.component';
import { filter } from 'rxjs';
import {
  convertPeriodInputToPeriodModel,
  convertPeriodToPeriodInputModel,
  EMPTY_PERIOD_INPUT_MODEL,
  getExactDuration,
  isEmptyPeriodInputModel,
  isFullDayInput,
  type PeriodInputModel,
  withDuration,
} from './period-input';

/**
 * A control for the time of a meeting, on desktops and phones. Its value is a `PeriodInputModel`, which also says whether the user enters
 * times or whole days; `withFullDay` switches. It shows its errors itself: `isTooEarly`, `isTooNear`,
 * `isTooLong`, `required` and `invalid`.
 *
 * ```html
 * <kiv-create-event-lib-period-input [formControl]="period" [minDate]="earliestMoment(now())" [(duration)]="duration" />
 * ```
 */
@Component({
  selector: 'kiv-create-event-lib-period-input',
  imports: [PeriodSelectComponent, ReactiveFormsModule],
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => PeriodInputComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => PeriodInputComponent), multi: true },
  ],
  template: `
    <kiv-time-lib-period-select [formControl]="period" [usualLength]="duration() ?? 60" [(fullDayMode)]="isFullDay" />
    @if (error(); as error) {
      <p class="mv-error-note">
        @switch (error) {
          @case ('isTooEarly') {
            <ng-container i18n="@@create_event_lib.too_early">This time is already over. Please choose a later one.</ng-container>
          }
          @case ('isTooNear') {
            <ng-container i18n="@@create_event_lib.too_near">Must be at least 5 minutes from now.</ng-container>
          }
          @case ('isTooLong') {
            <ng-container i18n="@@create_event_lib.too_long"
              >Video call cannot be longer than {{ maxDuration()! / 60 }} hours.</ng-container
            >
          }
        }
      </p>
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
export class PeriodInputComponent extends ValueAccessor<PeriodInputModel> implements Validator, AfterViewInit {
  /** The earliest start. */
  readonly minDate = input<Date>();
  /** Of a video call, in minutes. */
  readonly maxDuration = input<number>();
  /** In minutes. Several inputs that are bound to one signal keep the same length. */
  readonly duration = model<number>();

  private readonly injector = inject(Injector);
  private readonly time = inject(CurrentTimeFacade);

  protected readonly period = new FormControl<Period | null>(null);
  protected readonly isFullDay = signal(false);
  private readonly value = signal(EMPTY_PERIOD_INPUT_MODEL);
  protected readonly error = computed(() => {
    const [value, minDate, maxDuration] = [this.value(), this.minDate(), this.maxDuration()];
    if (isEmptyPeriodInputModel(value)) return undefined;
    const { start, duration } = convertPeriodInputToPeriodModel(value);
    if (minDate && start < (isFullDayInput(value) ? Day.fromDate(minDate).startDate() : roundDown(minDate, 1)))
      return start > this.time.now ? 'isTooNear' : 'isTooEarly';
    return maxDuration && duration > maxDuration ? 'isTooLong' : undefined;
  });

  constructor() {
    super();
    this.period.valueChanges.pipe(takeUntilDestroyed()).subscribe((period) => this.take(period));
    this.period.events
      .pipe(
        filter((event) => event instanceof TouchedChangeEvent && event.touched),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.onTouched?.());

    effect(() => {
      const duration = this.duration();
      if (duration) untracked(() => this.setDuration(duration));
    });
    effect(() => {
      this.error();
      untracked(() => this.onValidatorChange?.());
    });
  }

  ngAfterViewInit(): void {
    whenTouched(this.injector).subscribe(() => this.period.markAsTouched());
  }

  writeValue(value: PeriodInputModel | null): void {
    this.show(value ?? EMPTY_PERIOD_INPUT_MODEL);
  }

  override setDisabledState(isDisabled: boolean): void {
    if (isDisabled) this.period.disable({ emitEvent: false });
    else this.period.enable({ emitEvent: false });
  }

  validate(): ValidationErrors | null {
    if (isEmptyPeriodInputModel(this.value())) return { required: true };
    const error = this.error();
    return error ? { ...this.period.errors, [error]: true } : this.period.errors;
  }

  private show(value: PeriodInputModel): void {
    this.value.set(value);
    this.isFullDay.set(isFullDayInput(value));
    this.period.setValue(isEmptyPeriodInputModel(value) ? null : convertPeriodInputToPeriodModel(value), { emitEvent: false });
  }

  /** After a change by the user. While a part is missing, the last complete value stays, with an error. */
  private take(period: Period | null): void {
    const value = this.value();
    if (!period || period.equals(convertPeriodInputToPeriodModel(value))) return this.onValidatorChange?.();
    const changed = convertPeriodToPeriodInputModel(period);
    const { startTime, endTime } = period.isTimed ? changed : value;
    this.value.set({ ...changed, startTime, endTime });
    this.duration.set(period.duration);
    this.onChange?.(this.value());
  }

  private setDuration(minutes: number): void {
    const value = this.value();
    if (isEmptyPeriodInputModel(value) || getExactDuration(value) === minutes) return;
    const changed = withDuration(value, minutes);
    this.show(changed);
    this.onChange?.(changed);
  }
}
