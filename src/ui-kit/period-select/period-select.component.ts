import {
  type AfterViewInit,
  booleanAttribute,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  computed,
  effect,
  ElementRef,
  forwardRef,
  inject,
  Injector,
  input,
  model,
  signal,
  untracked,
} from '@angular/core';
import {
  FormControl,
  FormGroup,
  NG_VALIDATORS,
  NG_VALUE_ACCESSOR,
  ReactiveFormsModule,
  type ValidationErrors,
  type Validator,
  Validators,
} from '@angular/forms';
import { ErrorStateMatcher } from '@angular/material/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day } from '@core/time/day.api';
import { movePeriod } from '@core/time/move-period';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { MINUTE } from '@core/time/time-units';
import { subMilliseconds, subMinutes } from 'date-fns';
import { ValueAccessor, whenTouched } from '../controls/value-accessor';
import { FormFieldModule } from '../material/form-field';
import { dayTimeControls, type DayTimeControls, DayTimeFieldsComponent } from './day-time-fields.component';
import { dayIn, type FieldDate, fieldDate, fieldOf, instantIn, minuteIn } from './field-date';
import { movePeriodEnd } from './move-period-end';

/** In minutes. */
const shortest = 5;
const silently = { emitEvent: false };

/**
 * A control whose value is a `Period`. The user gives its start, and either its end or its length: the other one follows.
 * Without a start it has the error `required`, with anything else that is wrong `invalid`.
 *
 * ```html
 * <kiv-time-lib-period-select formControlName="period" [orgPeriod]="eventPeriod()" [timezone]="event().timezone" />
 * ```
 */
@Component({
  selector: 'kiv-time-lib-period-select',
  imports: [DayTimeFieldsComponent, FormFieldModule, ReactiveFormsModule],
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => PeriodSelectComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => PeriodSelectComponent), multi: true },
    // Errors show once a field is touched, regardless of whether the surrounding form was submitted.
    {
      provide: ErrorStateMatcher,
      useValue: { isErrorState: (control) => !!control?.invalid && control.touched } satisfies ErrorStateMatcher,
    },
  ],
  templateUrl: './period-select.component.html',
  styleUrl: './period-select.component.scss',
  host: { '(focusout)': 'leave($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PeriodSelectComponent extends ValueAccessor<Period | null> implements Validator, AfterViewInit {
  /** Limits the choice to the days of this period; without it, all days from today on. */
  readonly orgPeriod = input<Period>();
  /** The first day that can be chosen without an `orgPeriod`, if it is not today. An earlier period that the form sets stays valid. */
  readonly minDate = input<Date>();
  /** Which fields show. With the start alone, the period keeps its length. */
  readonly parts = input<'ALL' | 'START_END' | 'START'>('ALL');
  /** A later start leaves the end where it is, as in a time of sale. Otherwise the period moves as a whole. */
  readonly keepsEnd = input(false, { transform: booleanAttribute });
  /** The zone of the times, as in "Europe/Berlin"; without it, the device's. */
  readonly timezone = input<string>();
  /** How long a time lasts before the user says so, in minutes. */
  readonly usualLength = input(60);
  /** Shows errors before the user has touched the control. */
  readonly showError = input(false);
  /** Whole days instead of times. It follows the value that the form sets. */
  readonly fullDayMode = model(false);

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly injector = inject(Injector);
  private readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly clocks = inject(ClockService);
  private readonly time = inject(CurrentTimeFacade);

  protected readonly clock = computed(() => this.clocks.of({ timezone: this.timezone() }));
  protected readonly foreignZone = computed(() => {
    const { timezone } = this.clock();
    return !this.fullDayMode() && timezone !== this.clocks.here.timezone && timezone;
  });

  /** By the event's clock, whatever the device's time zone is. The time has a default, so that choosing a day already gives a start. */
  private readonly start = dayTimeControls(fieldOf(Day.today(), 9 * 60));
  private readonly end = dayTimeControls();
  /** In minutes, or in days. */
  protected readonly length = new FormControl<number | null>(null, [
    Validators.required,
    (control) => Validators.min(this.fullDayMode() ? 1 : shortest)(control),
  ]);
  private readonly form = new FormGroup({ start: this.start, end: this.end, length: this.length });
  private readonly fields = signal(this.form.getRawValue());

  private value: Period | null = null;
  /** What the form has set. */
  private readonly stored = signal<Period | null>(null);
  /** The key of the period in the fields. They have no seconds, so it can differ from the key of `value`. */
  private shown?: string;
  private error?: 'required' | 'invalid';
  /** The user has given the end while there was no start, or one that cannot be read. The start that is entered then leaves it where it is. */
  private endCameFirst = false;

  private readonly lastDay = computed(() => {
    const event = this.orgPeriod();
    return event && this.onClock(event, subMilliseconds(event.end, 1));
  });

  /** The start and the end, with the bounds of their pickers. */
  protected readonly moments = computed(() => {
    const { start, end } = this.fields();
    const event = this.orgPeriod();
    const stored = this.stored();
    const storedDay = stored && this.onClock(stored, stored.start);
    const firstNewDay = fieldDate(this.minDate() ?? this.time.now, this.clock());
    const earliest = storedDay && dayIn(storedDay).isEarlierThan(dayIn(firstNewDay)) ? storedDay : firstNewDay;
    const firstDay = event ? this.onClock(event, event.start) : earliest;
    const isOneDay = start.date && end.date && dayIn(start.date).equals(dayIn(end.date));
    const begin = instantIn(start.date, start.time, this.clock());
    return [
      {
        label: $localize`:@@time_lib.period_select.start:Start`,
        timeLabel: $localize`:@@time_lib.period_select.start_time:Start time`,
        controls: this.start.controls,
        firstDay,
        lastDay: this.lastDay(),
        firstTime: null,
        start: undefined,
      },
      {
        label: $localize`:@@time_lib.period_select.end:End`,
        timeLabel: $localize`:@@time_lib.period_select.end_time:End time`,
        controls: this.end.controls,
        firstDay: this.isPhone ? firstDay : (start.date ?? firstDay),
        lastDay: this.lastDayToEnd(end.time),
        firstTime: isOneDay && begin ? this.earliestEnd(start.date!, start.time!, begin) : null,
        start: begin,
      },
    ];
  });

  protected readonly isAfterEvent = computed(() => {
    const { start, end } = this.fields();
    const isAfter = (date: FieldDate | null, lastDay?: FieldDate) => !!date && !!lastDay && dayIn(date).isLaterThan(dayIn(lastDay));
    return isAfter(start.date, this.lastDay()) || isAfter(end.date, this.lastDayToEnd(end.time));
  });

  protected readonly unit = computed(() => {
    if (!this.fullDayMode()) return $localize`:@@time_lib.period_select.minutes:minutes`;
    return this.fields().length === 1 ? $localize`:@@time_lib.period_select.day:day` : $localize`:@@time_lib.period_select.days:days`;
  });

  constructor() {
    super();
    this.start.valueChanges.subscribe(() => this.followStart());
    this.length.valueChanges.subscribe(() => this.moveEnd());
    this.end.valueChanges.subscribe(({ date, time }) => {
      const before = this.fields().end; // its pickers also emit when they get other bounds
      if (!this.read(this.start) && (date !== before.date || time !== before.time)) this.endCameFirst = true;
      this.measure();
    });

    effect(() => {
      this.clock();
      untracked(() => this.value && this.show(this.value));
    });
    effect(() => {
      const isFullDay = this.fullDayMode();
      untracked(() => {
        this.length.setValue(isFullDay ? 1 : this.usualLength(), silently);
        if (this.readEnd()) this.measure();
        else this.moveEnd();
      });
    });
    effect(() => {
      if (this.showError()) this.showErrors();
    });
  }

  ngAfterViewInit(): void {
    whenTouched(this.injector).subscribe(() => this.showErrors());
  }

  writeValue(period: Period | null): void {
    this.stored.set(period);
    if (period?.key === this.value?.key && !this.error) return;
    this.value = period;
    if (period) this.fullDayMode.set(!period.isTimed);
    this.show(period);
  }

  override setDisabledState(isDisabled: boolean): void {
    if (isDisabled) this.form.disable(silently);
    else this.form.enable(silently);
  }

  validate(): ValidationErrors | null {
    this.error = this.findError();
    return this.error ? { [this.error]: true } : null;
  }

  protected leave({ relatedTarget }: FocusEvent): void {
    if (this.read(this.start)) this.endCameFirst = false;
    const target = relatedTarget as Element | null;
    const isInPicker = target?.closest('.mat-datepicker-content, .mat-timepicker-panel');
    if (!isInPicker && !this.element.contains(target)) this.onTouched?.();
  }

  protected lengthError(): string {
    const { min, whole } = this.length.errors ?? {};
    if (min) return $localize`:@@time_lib.period_select.too_short:At least ${min.min}:length:`;
    return whole ?? $localize`:@@custom_field_lib.error.required:Please fill in this field`;
  }

  /** Without a start, shows only the start's error, since the end is derived from it. */
  private showErrors(): void {
    (this.read(this.start) ? this.form : this.start).markAllAsTouched();
    this.changeDetector.markForCheck();
  }

  private followStart(): void {
    if (this.endCameFirst && this.readEnd()) {
      this.updateLength();
      return this.report();
    }
    const length = this.lengthAfterMove();
    if (this.keepsEnd()) this.updateLength();
    // Where the end stays, the start takes it along once it has come too close.
    if (!this.keepsEnd() || this.length.invalid) this.length.setValue(length, silently);
    if ((this.length.value ?? 0) > 0) this.moveEnd();
    else this.measure();
  }

  /** The end and the length are still those from before the start was changed. */
  private lengthAfterMove(): number | null {
    const length = this.length.value;
    const [start, end] = [this.read(this.start), this.read(this.end)];
    if (this.fullDayMode() || !start || !end || !length || length < 0) return length;
    return movePeriod(TimedPeriod.fromDates(subMinutes(end, length), end), { start }, this.clock()).duration;
  }

  /** After a change of the start or the length. */
  private moveEnd(): void {
    const period = this.compose();
    if (period) this.end.patchValue(this.fieldsOf(period).end, silently);
    this.report();
  }

  /** After a change of the end. The platform's pickers cannot hide the times before the start; there, the start follows. */
  private measure(): void {
    const end = this.isPhone && this.readEnd();
    if (end && this.value && this.value.isTimed !== this.fullDayMode())
      this.start.patchValue(this.fieldsOf(movePeriodEnd(this.value, end, this.clock())).start, silently);
    this.updateLength();
    this.report();
  }

  private updateLength(): void {
    const start = this.read(this.start);
    const end = this.readEnd();
    if (!start || !end) return;
    const length = this.fullDayMode() ? Day.fromDate(end).daysSince(Day.fromDate(start)) + 1 : (end.getTime() - start.getTime()) / MINUTE;
    this.length.setValue(length, silently);
  }

  private report(): void {
    this.fields.set(this.form.getRawValue());
    const value = this.compose();
    const error = this.findError();
    if (value?.key !== this.shown) {
      this.shown = value?.key;
      this.value = value;
      this.onChange?.(value);
    } else if (error !== this.error) this.onValidatorChange?.();
  }

  private compose(): Period | null {
    const start = this.read(this.start);
    const length = this.length.value;
    if (!start || !length || length < 0) return null;
    return (this.fullDayMode() ? AllDayPeriod : TimedPeriod).fromStartDate(start, length);
  }

  /** Does not ask the end's pickers whether it is too early or too late: their bounds are updated only on the next render. */
  private findError(): 'required' | 'invalid' | undefined {
    if (!this.read(this.start)) return 'required';
    const { date, time } = this.end.getRawValue();
    const lastDay = this.lastDayToEnd(time);
    const isTooLate = !!date && !!lastDay && dayIn(date).isLaterThan(dayIn(lastDay));
    return this.start.controls.date.invalid || this.length.invalid || !this.readEnd() || isTooLate ? 'invalid' : undefined;
  }

  /** What lasts until the end of the last day ends on the next one, at midnight. */
  private lastDayToEnd(time: FieldDate | null): FieldDate | undefined {
    const lastDay = this.lastDay();
    const isMidnight = !this.fullDayMode() && !!time && minuteIn(time) === 0;
    return lastDay && isMidnight ? fieldOf(dayIn(lastDay).nextDay()) : lastDay;
  }

  private show(period: Period | null): void {
    this.endCameFirst = false;
    this.form.patchValue(period ? this.fieldsOf(period) : { start: { date: null }, end: { date: null } }, silently);
    this.updateLength();
    this.shown = this.compose()?.key;
    this.fields.set(this.form.getRawValue());
  }

  /** The instant in the fields; in all-day mode, the day. */
  private read(fields: DayTimeControls, after?: Date): Date | undefined {
    const { date, time } = fields.getRawValue();
    if (this.fullDayMode()) return date ? dayIn(date).startDate() : undefined;
    return instantIn(date, time, this.clock(), after);
  }

  private readEnd(): Date | undefined {
    return this.read(this.end, this.read(this.start));
  }

  /** On the day of the start. If its time comes again then, the end can show an earlier one. */
  private earliestEnd(date: FieldDate, time: FieldDate, start: Date): FieldDate {
    const [day, minute] = [dayIn(date), minuteIn(time)];
    const comesAgain = this.clock().instantAt(day, minute, start) > start;
    return fieldOf(day, comesAgain ? 0 : minute + shortest);
  }

  private fieldsOf(period: Period) {
    const fields = (instant: Date) => {
      const date = this.onClock(period, instant);
      return period.isTimed ? { date, time: date } : { date };
    };
    return { start: fields(period.start), end: fields(period.isTimed ? period.end : subMilliseconds(period.end, 1)) };
  }

  /** The instants of whole days are those of the device. */
  private onClock({ isTimed }: Period, instant: Date): FieldDate {
    return fieldDate(instant, isTimed ? this.clock() : this.clocks.here);
  }
}
