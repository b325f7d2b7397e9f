import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { type AbstractControl, FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { DateAdapter, ErrorStateMatcher } from '@angular/material/core';
import { MatDatepickerIntl, MatDatepickerModule } from '@angular/material/datepicker';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { Clock } from '@core/time/clock';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { merge } from 'rxjs';
import { labelOf } from '../controls/label-of';
import { provideDatepicker } from '../material/datepicker';
import { FormFieldModule } from '../material/form-field';
import { TimepickerModule } from '../material/timepicker';
import { bothInstantsIn, type FieldDate, fieldDate, instantIn, minuteIn } from './field-date';
import { PlatformFieldDirective } from './platform-field.directive';

export type DayTimeControls = FormGroup<{ date: FormControl<FieldDate | null>; time: FormControl<FieldDate | null> }>;

export function dayTimeControls(time: FieldDate | null = null): DayTimeControls {
  return new FormGroup({
    date: new FormControl<FieldDate | null>(null, Validators.required),
    time: new FormControl<FieldDate | null>(time, Validators.required),
  });
}

/** The fields for a day and a time: with a calendar and a list of times on desktops, with the platform's pickers on phones. */
@Component({
  selector: 'mv-day-time-fields',
  imports: [FormFieldModule, MatDatepickerModule, TimepickerModule, PlatformFieldDirective, ReactiveFormsModule],
  providers: [
    provideDatepicker(),
    // Errors show once a field is touched, regardless of whether the surrounding form was submitted.
    {
      provide: ErrorStateMatcher,
      useValue: { isErrorState: (control) => !!control?.invalid && control.touched } satisfies ErrorStateMatcher,
    },
  ],
  templateUrl: './day-time-fields.component.html',
  styleUrl: './day-time-fields.component.scss',
  host: {
    '(focusin)': 'wasSecond = !!controls().time.value?.isSecond',
    '(input)': 'chooseHour()',
    '(change)': 'isTypedInParts || settle()',
    '(focusout)': 'settle()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DayTimeFieldsComponent {
  readonly controls = input.required<DayTimeControls['controls']>();
  readonly label = input.required<string>();
  readonly timeLabel = input.required<string>();
  readonly firstDay = input<FieldDate | null>();
  readonly lastDay = input<FieldDate | null>();
  /** The earliest time in the list of times. */
  readonly firstTime = input<FieldDate | null>();
  readonly isDayOnly = input(false);
  /** By which the time is meant. */
  readonly clock = input<Clock>();
  /** Of a period whose end this is. */
  readonly start = input<Date>();

  private readonly now = inject(CurrentTimeFacade);
  private readonly device = inject(DeviceDetectService);
  protected readonly isPhone = this.device.isPhone;
  /** With a keyboard, the platform's field changes with the hour already. */
  protected readonly isTypedInParts = this.isPhone && !this.device.hasScreenKeyboard;
  private readonly dates = inject<DateAdapter<Date | FieldDate>>(DateAdapter);
  private readonly texts = inject(MatDatepickerIntl);
  protected readonly calendarLabel = computed(() => labelOf(this.texts.openCalendarLabel, this.label()));

  protected readonly typedTime = signal('');
  /** Whether the time that the user is changing was in the second of two equal hours. */
  protected wasSecond = false;
  /** The last time that a night leaves out, with what stands in its place. */
  private skipped?: { readonly text: string; readonly date: FieldDate | null; readonly taken: FieldDate | null };
  private readonly timeField = viewChild<string, ElementRef<HTMLInputElement>>('timeField', { read: ElementRef });

  constructor() {
    this.passEscapeOn();
    // Material empties a field that it cannot read, if the focus is elsewhere by then. What was typed stays, to be corrected.
    afterRenderEffect(() => {
      this.firstTime();
      const typed = this.typedTime();
      const field = this.timeField()?.nativeElement;
      if (field && this.controls().time.hasError('matTimepickerParse')) field.value = typed;
    });
    const changeDetector = inject(ChangeDetectorRef);
    effect((onCleanup) => {
      const { date, time } = this.controls();
      const touched = merge(date.events, time.events).subscribe(() => changeDetector.markForCheck());
      onCleanup(() => touched.unsubscribe());
    });
  }

  /** Why there is another time than the one that was entered, for as long as it stands there. */
  protected skippedTime(): string | undefined {
    const { date, time } = this.controls();
    const { skipped } = this;
    return skipped?.taken === time.value && skipped?.date === date.value ? skipped?.text : undefined;
  }

  /** Which of two equal times is meant, and the other one if it can be chosen. */
  protected timeOfTwo() {
    const [{ date, time }, clock, start] = [this.controls(), this.clock(), this.start()];
    const both = this.bothTimes();
    if (!both || !clock) return undefined;
    const [first, second] = both;
    const taken = instantIn(date.value, time.value, clock, start)!;
    const other = taken < second ? second : !start || first > start ? first : undefined;
    return { taken: clock.time(taken), other: other && { instant: other, text: clock.time(other) } };
  }

  protected take(instant: Date): void {
    this.controls().time.setValue(fieldDate(instant, this.clock()!), { emitModelToViewChange: false }); // it looks the same
  }

  /** What was entered in a night that has it twice stays in the hour of the time before, or is the one that is still to come. */
  protected chooseHour(): void {
    const both = this.bothTimes();
    if (!both || this.controls().time.value!.isSecond !== undefined) return;
    const [first, second] = both;
    const earliest = this.start() ?? this.now.now;
    this.take(this.wasSecond || (first <= earliest && earliest < second) ? second : first);
  }

  private bothTimes() {
    const [{ date, time }, clock] = [this.controls(), this.clock()];
    return clock && !this.isDayOnly() ? bothInstantsIn(date.value, time.value, clock) : undefined;
  }

  /** Shows the time that is taken in place of one that the night leaves out. */
  protected settle(): void {
    this.chooseHour();
    const [{ date, time }, clock] = [this.controls(), this.clock()];
    const taken = clock && !this.isDayOnly() && instantIn(date.value, time.value, clock);
    if (!taken || clock.minute(taken) === minuteIn(time.value!)) return;
    const text = clock.time({ hour: Math.floor(minuteIn(time.value!) / 60), minute: minuteIn(time.value!) % 60 });
    time.setValue(fieldDate(taken, clock));
    this.skipped = { text, date: date.value, taken: time.value };
    const field = this.timeField()?.nativeElement; // Material leaves its text alone as long as it has the focus
    if (field) field.value = this.dates.format(time.value!, 'p');
  }

  /** The closed list of times would take the Escape key for "no time". Only what is around these fields gets it. */
  private passEscapeOn(): void {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const passOn = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || event.target === host) return;
      event.stopPropagation();
      if (!host.dispatchEvent(new KeyboardEvent(event.type, event))) event.preventDefault();
    };
    host.addEventListener('keydown', passOn, { capture: true });
  }

  protected errorOf({ errors }: AbstractControl): string {
    const { matDatepickerMin, matDatepickerMax, matDatepickerParse, matTimepickerMin, matTimepickerParse } = errors ?? {};
    const format = (date: Date) => this.dates.format(date, matTimepickerMin || matTimepickerParse ? 'p' : 'P');

    if (matDatepickerParse || matTimepickerParse)
      return $localize`:@@time_lib.period_select.unreadable:Enter it like this: ${format(new Date())}:example:`;
    if (matDatepickerMax) return $localize`:@@time_lib.period_select.too_late:Not after ${format(matDatepickerMax.max)}:end:`;
    const earliest = (matDatepickerMin ?? matTimepickerMin)?.min;
    if (earliest) return $localize`:@@time_lib.period_select.too_early:Not before ${format(earliest)}:start:`;
    return $localize`:@@custom_field_lib.error.required:Please fill in this field`;
  }
}
