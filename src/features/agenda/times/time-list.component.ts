import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  type ElementRef,
  forwardRef,
  inject,
  Injector,
  input,
  signal,
  untracked,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import {
  FormArray,
  FormControl,
  NG_VALIDATORS,
  NG_VALUE_ACCESSOR,
  ReactiveFormsModule,
  type ValidationErrors,
  type Validator,
} from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period } from '@core/time/period.api';
import { isSameArray } from '@core/values/same-array';
import { earliestMoment, LONGEST_CALL } from '@repositories/event/meeting-rules';
import { labelOf } from '@ui-kit/controls/label-of';
import { ValueAccessor } from '@ui-kit/controls/value-accessor';
import { DayGridComponent } from '@ui-kit/day-grid/day-grid.component';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { map } from 'rxjs';
import { OwnDayComponent } from '../own-day/own-day.component';
import {
  convertPeriodInputToPeriodModel,
  convertPeriodToPeriodInputModel,
  type PeriodInputModel,
} from '../shared/period-input/period-input';
import { PeriodInputComponent } from '../shared/period-input/period-input.component';
import { plannedOnDaysOf } from '../shared/busy-times';
import { UpcomingCalendarEventsService } from '../shared/upcoming-calendar-events.service';
import { ZoneTimesComponent } from '../zones/zone-times.component';
import { ZonesButtonComponent } from '../zones/zones-button.component';
import { byStart, furtherTime, inOrder, timeOn, timesError, withTimeOf } from './meeting-times';

type Row = FormControl<PeriodInputModel>;

/**
 * The times that somebody proposes for a meeting, wherever that is: a control whose value are periods, the earliest first. It shows its
 * errors itself.
 */
@Component({
  selector: 'kiv-period-collection-editor',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DayGridComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    OwnDayComponent,
    PeriodInputComponent,
    ReactiveFormsModule,
    SlideToggleModule,
    TagComponent,
    ZonesButtonComponent,
    ZoneTimesComponent,
  ],
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => TimeListComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => TimeListComponent), multi: true },
  ],
  templateUrl: './time-list.component.html',
  styleUrl: './time-list.component.scss',
  host: { role: 'group' },
})
export class TimeListComponent extends ValueAccessor<readonly Period[]> implements Validator {
  /** Video calls last a few hours at most, and never whole days. */
  readonly isVideoCall = input(false);
  /** What is proposed. */
  readonly name = input('');
  /** The meeting itself, if it exists already: its own time does not count as taken. */
  readonly eventId = input<string>();
  /** Those that people know already. They are marked. */
  readonly known = input<readonly Period[]>([]);
  /** When the meeting takes place, if another time is wanted. */
  readonly current = input<Period>();

  private readonly upcoming = toSignal(inject(UpcomingCalendarEventsService).eventsAndEnrollments);
  private readonly clock = inject(ClockService).here;
  private readonly time = inject(CurrentTimeFacade);
  private readonly injector = inject(Injector);
  private readonly titles = viewChildren<ElementRef<HTMLElement>>('title');

  private readonly controls = new FormArray<Row>([]);
  /** As in the rows: two can be equal, or out of order, while the user changes them. */
  protected readonly times = signal<readonly Period[]>([]);
  private readonly now = toSignal(this.time.referenceDate.pipe(map(({ now }) => now)), { initialValue: this.time.now });
  protected readonly earliest = computed(() => earliestMoment(this.now()));
  protected readonly longestCall = LONGEST_CALL;
  protected readonly isFullDay = signal(false);
  /** In minutes. All times last equally long; whole days do not. */
  protected readonly duration = signal<number | undefined>(undefined);
  /** Whose fields show. */
  protected readonly opened = signal<Row | undefined>(undefined);
  /** For when the user switches back from whole days. */
  private timed: readonly Period[] = [];
  private value: readonly Period[] = [];

  protected readonly rows = computed(() => {
    const [times, known, now] = [this.times(), this.known(), this.now()];
    return this.controls.controls.map((control, i) => {
      const time = times[i]!;
      const title = this.clock.period(time);
      const others = time.isTimed ? withTimeOf(times, time) : times;
      return {
        control,
        time,
        title,
        isKnown: known.some((it) => toMinute(it).equals(time)),
        isRepeated: times.some((it, other) => other !== i && it.equals(time)),
        /** It has to be changed. */
        isInvalid: control.invalid,
        further: time.isTimed ? furtherTime(times, time, now) : undefined,
        /** The list as it would be if the others had this one's time. */
        alike: others.some((it, other) => !it.equals(times[other]!)) ? others : undefined,
        changeLabel: labelOf($localize`:@@create_event_lib.options.change_one:Change option`, title),
        removeLabel: labelOf($localize`:@@create_event_lib.options.remove:Remove option`, title),
      };
    });
  });
  protected readonly error = computed(() => {
    const isIncomplete = this.rows().some(({ isInvalid, isRepeated }) => isInvalid || isRepeated);
    if (isIncomplete) return undefined;
    const times = this.times();
    return times.length && times.every((it) => this.isCurrent(it))
      ? $localize`:@@create_event_lib.options.current:The meeting is at this time already. Please choose another one.`
      : timesError(times, this.now(), this.isVideoCall());
  });
  private readonly isValid = computed(
    () => !!this.times().length && !this.error() && !this.rows().some(({ isInvalid, isRepeated }) => isInvalid || isRepeated),
  );

  protected readonly isPlanned = (day: Day) => {
    const upcoming = this.upcoming();
    return !!upcoming && plannedOnDaysOf(AllDayPeriod.fromDays(day), upcoming, this.eventId()).length > 0;
  };

  constructor() {
    super();
    this.controls.events.pipe(takeUntilDestroyed()).subscribe(() => this.take());
    effect(() => {
      this.isValid();
      untracked(() => this.onValidatorChange?.());
    });
  }

  writeValue(value: readonly Period[] | null): void {
    const times = inOrder(value ?? []);
    if (isSame(times, this.value)) return; // what is not valid yet stays as well
    this.value = times;
    if (this.value.length) this.isFullDay.set(this.value.some(({ isTimed }) => !isTimed));
    this.show(this.value.map(toMinute));
  }

  validate(): ValidationErrors | null {
    return this.isValid() ? null : { invalid: true };
  }

  /** Proposes days, or takes them back. What is proposed there more than once is shown instead. */
  protected press(startDay: Day, endDay = startDay): void {
    const days = AllDayPeriod.fromDays(startDay, endDay);
    const like = this.times()[0] ?? this.timed[0] ?? this.known().find(({ isTimed }) => isTimed);
    /** Shortly before midnight, that of today is on the next day. */
    const proposed = this.isFullDay() ? days : this.otherThanCurrent(timeOn(startDay, like, this.time.now));
    const covers = (it: Period) => it.startDay.equals(startDay) || (!it.isTimed && it.containsPeriod(days));
    const isThere = (it: Period) => it.equals(proposed) || (days.isSingleDay() && covers(it));
    const there = this.times().filter(isThere);
    if (there.length > 1) this.lead(this.times().indexOf(there[0]!));
    else if (there.length) this.show(this.times().filter((it) => it !== there[0]));
    else this.add(proposed);
  }

  /** What the user types next is meant for the new one. */
  protected addFurther(time: Period): void {
    const index = this.add(time);
    afterNextRender(() => this.lead(index), { injector: this.injector });
  }

  /** Returns where it stands. */
  private add(time: Period): number {
    const times = [...this.times(), time].sort(byStart);
    this.show(times);
    return times.indexOf(time);
  }

  protected remove(index: number): void {
    this.show(this.times().filter((_, i) => i !== index));
  }

  protected apply(alike: readonly Period[]): void {
    this.show(inOrder(alike));
  }

  protected setFullDay(isFullDay: boolean): void {
    this.isFullDay.set(isFullDay);
    this.duration.set(undefined);
    const timesOn = ({ startDay }: Period) => {
      const before = this.timed.filter((it) => it.startDay.equals(startDay));
      return before.length ? before : [timeOn(startDay, this.timed[0], this.time.now)];
    };
    const daysOf = (it: Period) => AllDayPeriod.fromDays(...this.clock.daysOf(it));
    this.show(inOrder(isFullDay ? this.times().map(daysOf) : this.times().flatMap(timesOn)));
  }

  protected share(minutes: number | undefined): void {
    if (!this.isFullDay()) this.duration.set(minutes);
  }

  private isCurrent(time: Period): boolean {
    const current = this.current();
    return !!current && toMinute(current).equals(time);
  }

  private otherThanCurrent(time: Period): Period {
    return (this.isCurrent(time) && furtherTime([], time, this.time.now)) || time;
  }

  private lead(index: number): void {
    this.opened.set(this.controls.at(index));
    this.titles()[index]!.nativeElement.focus();
  }

  /** The rows of times that stay are kept, with what is typed in them. */
  private show(times: readonly Period[]): void {
    const kept = this.rows().map(({ time, control }) => ({ time, control }));
    const isFirst = !kept.length;
    const rowOf = (time: Period) => {
      const at = kept.findIndex((it) => it.time.equals(time));
      return at < 0 ? new FormControl(convertPeriodToPeriodInputModel(time), { nonNullable: true }) : kept.splice(at, 1)[0]!.control;
    };
    this.controls.clear({ emitEvent: false });
    times.forEach((time) => this.controls.push(rowOf(time), { emitEvent: false }));
    if (isFirst) this.opened.set(this.controls.controls[0]);
    this.controls.updateValueAndValidity();
  }

  private take(): void {
    const times = this.controls.getRawValue().map(convertPeriodInputToPeriodModel);
    this.times.set(times);
    if (times[0]?.isTimed) this.timed = times;
    const value = inOrder(times.map((it) => this.exact(it)));
    if (isSame(value, this.value)) return this.onValidatorChange?.();
    this.value = value;
    this.onChange?.(value);
  }

  /** A time that is as it was keeps its seconds. */
  private exact(time: Period): Period {
    return [...this.value, ...this.known()].find((it) => toMinute(it).equals(time)) ?? time;
  }
}

/** As the fields show it. */
function toMinute(time: Period): Period {
  return convertPeriodInputToPeriodModel(convertPeriodToPeriodInputModel(time));
}

function isSame(a: readonly Period[], b: readonly Period[]): boolean {
  return isSameArray(
    a.map(({ key }) => key),
    b.map(({ key }) => key),
  );
}
